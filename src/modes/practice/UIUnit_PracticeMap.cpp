#include "modes/practice/UIUnit_PracticeMap.h"

#include "app/widgets/RemotePicture.h"
#include "core/text/StringFormatter.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_PracticeMap);

void UIUnit_PracticeMap::UpdateContent(const PracticeResourceMapData& data)
{
    RemotePicture(m_rawCatridge, data.resourceMapThumb);
    m_mapName->text = FormatTag(data.resourceMapName);
    m_objSelected->SetActive(data.isSelect);
}

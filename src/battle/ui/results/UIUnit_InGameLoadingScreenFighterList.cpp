#include "battle/ui/results/UIUnit_InGameLoadingScreenFighterList.h"

#include "app/widgets/UITextureLoader.h"
#include "battle/ui/results/SidePanel.h"
#include "core/scene/EngineExts.h"
#include "core/text/StringDefine.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/match/FighterOrder.h"
#include "data/model/match/MatchUserData.h"

REGISTER(UIUnit_InGameLoadingScreenFighterSlot);
REGISTER(UIUnit_InGameLoadingScreenFighterList);

void UIUnit_InGameLoadingScreenFighterSlot::Initialize()
{
    UIBase::Initialize();
    m_unitUserInfo->SetActive(false);
}

void UIUnit_InGameLoadingScreenFighterSlot::SetFighterData(const CharacterData::Character* card)
{
    if (!card)
        return;
    UITextureLoader::StartLoad(m_rawFighterThumbnail,
                               StringDefine::ConvertThumbnail_ByPreset(card->ThumbnailBig(), card->ModelPresetIndex));
    m_txFighterName->text = card->Name();
}

void UIUnit_InGameLoadingScreenFighterSlot::SetThumbnailPos(bool isTeamLayout)
{
    if (isTeamLayout && m_tfThumbnailRoot)
        m_tfThumbnailRoot->SetLocalPosition(EngineExts::SetX(m_tfThumbnailRoot->LocalPosition(), m_changeValue));
}

void UIUnit_InGameLoadingScreenFighterSlot::SetUserData(const MatchUserData& user)
{
    m_unitUserInfo->SetActive(true);
    m_unitUserInfo->SetData(user, user.PrevTierIndex);
}

void UIUnit_InGameLoadingScreenFighterList::Initialize()
{
    UIBase::Initialize();
    if (m_unitSlots.empty())
        m_unitSlots = object->FindAllBelow<UIUnit_InGameLoadingScreenFighterSlot>(Which::All);
}

// Returns null when there is no such slot.
UIUnit_InGameLoadingScreenFighterSlot* UIUnit_InGameLoadingScreenFighterList::FillSlot(
    int32_t slot, const CharacterData::Character* card)
{
    if (slot >= std::ssize(m_unitSlots) || !m_unitSlots[slot] || !card)
        return nullptr;
    m_unitSlots[slot]->Initialize();
    m_unitSlots[slot]->SetFighterData(card);
    m_unitSlots[slot]->SetOrderNum(slot + 1);
    return m_unitSlots[slot];
}

void UIUnit_InGameLoadingScreenFighterList::SetData(const MatchUserData& user)
{
    EngineExts::SafeSetActive(m_unitSlots, false);
    const int32_t cardCount = user.Characters ? static_cast<int32_t>(user.Characters->size()) : 0;
    for (int32_t slot = 0; slot < cardCount; ++slot) {
        const int32_t card = user.SequenceList ? FighterOrder(*user.SequenceList).SlotOf(slot + 1) : -1;
        FillSlot(slot, user.GetCharacter(card < 0 ? slot : card).get());
    }
    m_unitUserInfo->SetActive(true);
    m_unitUserInfo->SetData(user, user.PrevTierIndex);
}

void UIUnit_InGameLoadingScreenFighterList::SetData(const std::vector<const MatchUserData*>& users, bool isMyTeam)
{
    constexpr int32_t lastTeamSlot = 5;
    EngineExts::SafeSetActive(m_unitSlots, false);
    for (int32_t position = 0; position < std::ssize(users); ++position) {
        const MatchUserData* user = users[position];
        if (!user)
            continue;
        const auto teamSlot = static_cast<int32_t>(user->TeamSlotType);
        const int32_t index = teamSlot >= 1 && teamSlot <= lastTeamSlot ? teamSlot - 1 : position;
        if (UIUnit_InGameLoadingScreenFighterSlot* slot = FillSlot(index, user->GetCharacter().get())) {
            slot->SetUserData(*user);
            ColorSidePanel(*slot->m_unitUserInfo->object, isMyTeam);
            slot->SetThumbnailPos(true);
        }
    }
    m_unitUserInfo->SetActive(false);
}

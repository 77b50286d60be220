#include "modes/practice/CanvasPopup_PracticeMatchLobby.h"

#include "app/messages/TelegramCenter.h"
#include "app/popups/Notice.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/sound/SoundManager.h"
#include "app/widgets/PadToFullRows.h"
#include "app/widgets/RemotePicture.h"
#include "battle/netcode/roles/NetCodeController_Practice.h"
#include "core/text/StringDefine.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/battle/ResourceMapTable.h"
#include "data/tables/fighters/CharacterTable.h"
#include "economy/fighters/CharacterCardManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "modes/matching/MatchingController.h"
#include "modes/single/CanvasUnit_SingleMatchFighter.h"

REGISTER(CanvasPopup_PracticeMatchLobby, "P_PracticeSelect_canvas");

void CanvasPopup_PracticeMatchLobby::Open()
{
    OpenPopup(&CanvasPopup_PracticeMatchLobby::SetData);
}

void CanvasPopup_PracticeMatchLobby::OnEnabled()
{
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UIClick_SingleMatchSelectCharacter);
}

void CanvasPopup_PracticeMatchLobby::OnDisabled()
{
    TelegramCenter::Instance()->RemoveObserver(this);
}

void CanvasPopup_PracticeMatchLobby::SetData()
{
    SoundManager::Instance()->PlaySound(StringDefine::PracticeModeEntranceSoundPath);
    MakeMapData();
    SelectMap(LocalPrefsManager::PracticeMapSelected());
    MakeFighterDatas();
    PickFighters();
    m_objFighterList->SetActive(false);
    m_objMapGroup->SetActive(false);
    SetSpine(Left);
    SetSpine(Right);
}

void CanvasPopup_PracticeMatchLobby::MakeMapData()
{
    if (!cachedMapList.empty())
        return;
    for (const auto& row : TableData::ResourceMapTable::Iter())
        if (row.sortOrder != 0)
            cachedMapList.push_back({row.resourceMapIndex, row.sortOrder, row.resourceMapThumb, row.resourceMapName});
    std::ranges::stable_sort(cachedMapList, {}, &PracticeResourceMapData::sortOrder);
}

void CanvasPopup_PracticeMatchLobby::SelectMap(int32_t mapIndex)
{
    const auto* row = TableData::ResourceMapTable::Find(mapIndex);
    if (!row && !cachedMapList.empty())
        row = TableData::ResourceMapTable::Find(cachedMapList.front().index);
    curSelectMapIndex = row ? row->resourceMapIndex : 0;
    m_txtSelectedMap->text = row ? FormatTag(row->resourceMapName) : "";
    if (row)
        RemotePicture(m_imgSelectedMap, row->resourceMapThumb);
    else
        m_imgSelectedMap->object->SetActive(false);
}

void CanvasPopup_PracticeMatchLobby::MakeFighterDatas()
{
    cachedFighterDatas.clear();
    for (const auto& card : MyInfo::CharacterCardManager()->characterCardList())
        cachedFighterDatas.emplace_back(card->CharacterCardIndex());
    PadToFullRows(cachedFighterDatas, std::max(m_fighterScrollView->cellsAcross, 1), 0, FighterData::Empty);
}

// A new player finds the first two fighters chosen, and can start at once. A stored fighter that the table doesn't have
// counts as not chosen.
void CanvasPopup_PracticeMatchLobby::PickFighters()
{
    using Fighters = TableData::CharacterTable;
    const auto pick = [](int32_t stored, int32_t position) {
        const CharacterProto* row = stored == 0 ? Fighters::TryGetAt(position) : Fighters::Find(stored);
        return row ? row->index() : 0;
    };
    leftFighterIndex = pick(LocalPrefsManager::PracticeLeftSelected(), 0);
    rightFighterIndex = pick(LocalPrefsManager::PracticeRightSelected(), 1);
}

void CanvasPopup_PracticeMatchLobby::SetSpine(Side side)
{
    const CharacterProto* row = TableData::CharacterTable::Find(FighterOf(side));
    m_objNoneFighters[side]->SetActive(!row);
    m_spineFighters[side]->SetActive(row);
    m_txtFighterNames[side]->text = row ? row->shortName() : "";
    if (row)
        m_spineFighters[side]->SetCharacterAsync(row->templateSpineBundleName(), row->templateSpineAssetName(), "",
                                                 "animation", true, true);
}

void CanvasPopup_PracticeMatchLobby::SetFighterList(Side side)
{
    selectFighterIsLeft = side == Left;
    tempSelectFightIndex = FighterOf(side);
    m_objFighterList->SetActive(true);
    RefreshFighterList();
    m_txtFighterListTitle->text = FormatTag(side == Left ? "System.Corvane.Practice.PopUp.SelectAI.Title.01.Name"
                                                         : "System.Corvane.Practice.PopUp.SelectAI.Title.02.Name");
    m_txtFighterListDesc->text = FormatTag(side == Left ? "System.Corvane.Practice.PopUp.SelectAI.Desc.01.Name"
                                                        : "System.Corvane.Practice.PopUp.SelectAI.Desc.02.Name");
}

void CanvasPopup_PracticeMatchLobby::RefreshFighterList()
{
    for (FighterData& fighter : cachedFighterDatas)
        fighter.IsSelect = !fighter.IsEmpty && fighter.Index == tempSelectFightIndex;
    m_fighterScrollView->SetContents<CanvasUnit_SingleMatchFighter>(cachedFighterDatas);
}

void CanvasPopup_PracticeMatchLobby::HandleMessage(const Telegram& telegram)
{
    if (telegram.message != TelegramMessage::UI::UIClick_SingleMatchSelectCharacter)
        return;
    tempSelectFightIndex = telegram.dataArgs.Get<int32_t>(0).value_or(tempSelectFightIndex);
    RefreshFighterList();
}

void CanvasPopup_PracticeMatchLobby::OnClickFighterConfirm()
{
    const Side side = selectFighterIsLeft ? Left : Right;
    FighterOf(side) = tempSelectFightIndex;
    if (side == Left)
        LocalPrefsManager::SetPracticeLeftSelected(tempSelectFightIndex);
    else
        LocalPrefsManager::SetPracticeRightSelected(tempSelectFightIndex);
    LocalPrefsManager::Save();

    SetSpine(side);
    if (const CharacterProto* row = TableData::CharacterTable::Find(tempSelectFightIndex))
        row->PlayGetCharacterSound01(nullptr, 0);
    m_objFighterList->SetActive(false);
}

void CanvasPopup_PracticeMatchLobby::OnClickOpenMapList()
{
    tempSelectMapIndex = curSelectMapIndex;
    m_objMapGroup->SetActive(true);
    RefreshMapList();
}

void CanvasPopup_PracticeMatchLobby::OnClickMap(int32_t entry)
{
    tempSelectMapIndex = cachedMapList.at(entry).index;
    RefreshMapList();
}

void CanvasPopup_PracticeMatchLobby::RefreshMapList()
{
    for (PracticeResourceMapData& stage : cachedMapList)
        stage.isSelect = stage.index == tempSelectMapIndex;
    m_unitMapScrollView->SetContents<UIUnit_PracticeMap>(cachedMapList);
}

void CanvasPopup_PracticeMatchLobby::OnClickMapConfirm()
{
    SelectMap(tempSelectMapIndex);
    LocalPrefsManager::SetPracticeMapSelected(curSelectMapIndex);
    LocalPrefsManager::Save();
    m_objMapGroup->SetActive(false);
}

void CanvasPopup_PracticeMatchLobby::OnClickStart()
{
    if (leftFighterIndex == 0 || rightFighterIndex == 0) {
        Notice("System.Corvane.Practice.TimeNotice.NeedSet.Name", 3);
        return;
    }

    // The server may have confirmed a search since the popup was opened. The practice would end it.
    if (MatchingController::Matching())
        return MatchingController::ShowUnableMenuOnMatching();
    NetCodeController_Practice::OnEnterPracticeMode(leftFighterIndex, rightFighterIndex, curSelectMapIndex,
                                                    NetCodeController_Practice::ExitSceneType::Lobby);
}

bool CanvasPopup_PracticeMatchLobby::EscapeEvent()
{
    if (m_objFighterList->IsActive())
        OnClickFighterCancle();
    else if (m_objMapGroup->IsActive())
        OnClickMapCancel();
    else
        OnClickCancel();
    return true;
}

// --- Nothing calls these yet ---

void CanvasPopup_PracticeMatchLobby::ResetIndexKey()
{
    LocalPrefsManager::SetPracticeLeftSelected(0);
    LocalPrefsManager::SetPracticeRightSelected(0);
    LocalPrefsManager::SetPracticeMapSelected(0);
}

#include "lobby/profile/RepFighterEditor.h"

#include "app/sound/SoundManager.h"
#include "core/ids/goods.h"
#include "core/ids/lobby.h"
#include "data/messages/PlayerMessages.h"
#include "lobby/profile/CanvasView_Profile.h"
#include "lobby/profile/UIPage_SelectRepFighter.h"
#include "net/NetworkManager.h"
#include "net/web/calls/AccountCalls.h"

namespace rep_fighter {
template <class Entry>
bool IsSame(const Entry& entry, const Entry& choice)
{
    return choice && entry->Index() == choice->Index() && entry->No == choice->No;
}

template <class Entry>
void Name(const Entry& choice, int32_t& index, int32_t& no)
{
    index = choice ? choice->Index() : 0;
    no = choice ? choice->No : 0;
}

template <class Entry>
std::vector<Entry> OfferedFor(const LobbyFighterManager::Fighter& fighter, std::vector<Entry> owned)
{
    std::erase_if(owned, [&](const Entry& entry) { return !fighter || !entry->IsOfferedFor(*fighter); });
    return owned;
}

template <class Entry>
std::vector<LobbyCosmeticEntry> Cells(const std::vector<Entry>& entries, const Entry& choice,
                                      std::optional<GoodsType> described = {})
{
    std::vector<LobbyCosmeticEntry> cells;
    for (const Entry& entry : entries)
        cells.push_back({.name = entry->Name(),
                         .thumbnail = entry->Thumbnail(),
                         .isSelect = IsSame(entry, choice),
                         .isReddot = entry->IsReddot,
                         .isNotUse = !entry->TableData,
                         .goodsType = described,
                         .index = entry->Index()});
    return cells;
}
} // namespace rep_fighter

void RepFighterEditor::Bind(CanvasView_Profile* view)
{
    m_view = view;
    UIPage_SelectRepFighter& page = *view->m_pageSelectRepFighter;
    page.tabChosen.Add(this, [this](LobbyFighterType tab) {
        m_tab = tab;
        ShowList();
    });
    page.entryChosen.Add(this, [this](int32_t entry) { OnSelect(entry); });
    page.onChangeRepFighterConfirm.Add(this, [this] { OnChangeRepFighterConfirm(); });
    page.onChangeRepFighterCancel.Add(this, [this] { OnChangeRepFighterCancel(); });
}

void RepFighterEditor::OpenRepFighterList()
{
    m_tab = LobbyFighterType::LobbyFighter;
    m_view->m_pageSelectRepFighter->Initialize();
    TakeAppliedChoice();
    ShowPreview();

    // What is applied is sent only for the reply, which lists what the account owns.
    m_call = SendChoice({this, [this] {
                             TakeAppliedChoice();
                             ShowList();
                             ShowPreview();
                         }});
}

void RepFighterEditor::TakeAppliedChoice()
{
    m_fighter = LobbyFighterManager::ApplyLobbyFighterData;
    m_background = LobbyFighterManager::ApplyLobbyFighterBGData;
    m_voice = LobbyFighterManager::ApplyLobbyFighterVoiceData;
    m_music = LobbyFighterManager::ApplyLobbyBGMData;
}

WebCall RepFighterEditor::SendChoice(Then<> then) const
{
    LobbyFighterRequest request;
    rep_fighter::Name(m_fighter, request.Fighter, request.FighterNo);
    rep_fighter::Name(m_background, request.Bg, request.BgNo);
    rep_fighter::Name(m_voice, request.Voice, request.VoiceNo);
    rep_fighter::Name(m_music, request.Bgm, request.BgmNo);
    return NetworkManager::WEB<AccountCalls>()->SendLobbyFighterList(request, std::move(then));
}

std::vector<LobbyFighterManager::Background> RepFighterEditor::LobbyFighterBGDataList() const
{
    return rep_fighter::OfferedFor(m_fighter, LobbyFighterManager::LobbyFighterBGDataList);
}

std::vector<LobbyFighterManager::Voice> RepFighterEditor::LobbyFighterVoiceDataList() const
{
    return rep_fighter::OfferedFor(m_fighter, LobbyFighterManager::LobbyFighterVoiceDataList);
}

void RepFighterEditor::ShowList()
{
    using rep_fighter::Cells;
    UIPage_SelectRepFighter& page = *m_view->m_pageSelectRepFighter;
    switch (m_tab) {
    case LobbyFighterType::LobbyFighter:
        return page.SetList(Cells(LobbyFighterManager::LobbyFighterDataList, m_fighter, GoodsType::LobbyFighter));
    case LobbyFighterType::LobbyFighterBG:
        return page.SetList(Cells(LobbyFighterBGDataList(), m_background, GoodsType::LobbyFighterBG));
    case LobbyFighterType::LobbyFighterVoice: return page.SetList(Cells(LobbyFighterVoiceDataList(), m_voice));
    case LobbyFighterType::LobbyBGM: return page.SetList(Cells(LobbyFighterManager::LobbyBGMDataList, m_music));
    }
}

void RepFighterEditor::ShowPreview()
{
    m_view->UpdateSpine(m_fighter.get(), m_background.get());
}

void RepFighterEditor::OnSelect(size_t entry)
{
    const auto choose = [&](const auto& listed, auto select) {
        if (entry < listed.size())
            (this->*select)(listed[entry]);
    };
    switch (m_tab) {
    case LobbyFighterType::LobbyFighter:
        choose(LobbyFighterManager::LobbyFighterDataList, &RepFighterEditor::OnSelectRepFighter);
        break;
    case LobbyFighterType::LobbyFighterBG:
        choose(LobbyFighterBGDataList(), &RepFighterEditor::OnSelectLobbyFighterBG);
        break;
    case LobbyFighterType::LobbyFighterVoice:
        choose(LobbyFighterVoiceDataList(), &RepFighterEditor::OnSelectLobbyFighterVoice);
        break;
    case LobbyFighterType::LobbyBGM:
        choose(LobbyFighterManager::LobbyBGMDataList, &RepFighterEditor::OnSelectLobbyBGM);
        break;
    }
    ShowList();
}

// Backgrounds and voices go with a fighter, so another fighter starts without them.
void RepFighterEditor::OnSelectRepFighter(LobbyFighterManager::Fighter fighter)
{
    if (rep_fighter::IsSame(fighter, m_fighter))
        return;
    m_fighter = std::move(fighter);
    m_background = LobbyFighterManager::DefaultLobbyFighterBGData();
    m_voice = LobbyFighterManager::DefaultLobbyFighterVoiceData();
    ShowPreview();
}

void RepFighterEditor::OnSelectLobbyFighterBG(LobbyFighterManager::Background background)
{
    if (rep_fighter::IsSame(background, m_background))
        return;
    m_background = std::move(background);
    ShowPreview();
}

void RepFighterEditor::OnSelectLobbyFighterVoice(LobbyFighterManager::Voice voice)
{
    m_view->m_pageSelectRepFighter->PlayVoice(voice->VoicePath());
    m_voice = std::move(voice);
}

void RepFighterEditor::OnSelectLobbyBGM(LobbyFighterManager::Music music)
{
    if (rep_fighter::IsSame(music, m_music))
        return;
    m_music = std::move(music);
    if (m_music->BGMPath().empty())
        SoundManager::Instance()->StopBGM();
    else
        SoundManager::Instance()->PlayBGM(m_music->BGMPath());
}

void RepFighterEditor::OnChangeRepFighterConfirm()
{
    if (!m_call.IsPending())
        m_call = SendChoice({this, [this] { m_view->ChangeToggle(ProfileTabInfo::Summary); }});
}

void RepFighterEditor::OnChangeRepFighterCancel()
{
    m_view->ChangeToggle(ProfileTabInfo::Summary);
}

#include "economy/boxes/UIPopup_MysteryBox.h"

#include "app/widgets/ColorChanger.h"
#include "app/widgets/CountdownText.h"
#include "app/widgets/UITextureLoader.h"
#include "core/ids/goods.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/model/equipment/MysteryBoxData.h"
#include "economy/boxes/BoxReveals.h"
#include "economy/boxes/MysteryBoxPrice.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/currency/CurrencyUnits.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "net/NetworkManager.h"
#include "net/web/calls/ControllerCalls.h"

REGISTER(UIPopup_MysteryBox, "P_MysteryBox_canvas");

namespace {
// The tags of what the popup says about a box in one state.
struct MysteryBoxWording {
    std::string_view title;
    std::string_view button;
    std::string_view description;
};

MysteryBoxWording WordingOf(MysteryBoxState state)
{
    if (state == MysteryBoxState::Open)
        return {"System.Corvane.Controller.PopUp.Title.MysteryBoxOpen.Name",
                "System.Corvane.Controller.Button.Open.Name",
                "System.Corvane.Controller.PopUp.Desc.MysteryBoxOpen.01.Name"};
    if (state == MysteryBoxState::OpenNow)
        return {"System.Corvane.Controller.PopUp.Title.MysteryBoxForceOpen.Name",
                "System.Corvane.Controller.Button.OpenNow.Name",
                "System.Corvane.Controller.PopUp.Desc.MysteryBoxForceOpen.01.Name"};
    return {"System.Corvane.Controller.PopUp.Title.MysteryBoxUnlock.Name",
            "System.Corvane.Controller.Button.Unlock.Name",
            "System.Corvane.Controller.PopUp.Desc.MysteryBoxUnlock.01.Name"};
}
} // namespace

void UIPopup_MysteryBox::Open(Then<> changed, std::shared_ptr<GameData::MysteryBoxData> box, bool isOtherBoxOpening)
{
    OpenPopup(&UIPopup_MysteryBox::SetData, std::move(changed), std::move(box), isOtherBoxOpening);
}

bool UIPopup_MysteryBox::IsAnyBoxOpening()
{
    const auto& boxes = ControllerItemManager::Instance()->GetMysteryBoxDatas();
    return std::ranges::count(boxes, MysteryBoxState::OpenNow, &GameData::MysteryBoxData::State) > 0;
}

// The other box may become ready while this popup asks for the price.
void UIPopup_MysteryBox::OnFrame()
{
    if (m_isOpenNowOtherBox && !IsAnyBoxOpening())
        SetData(onConfirm, m_mysteryBoxData, /*isOtherBoxOpening=*/false);
}

void UIPopup_MysteryBox::SetData(Then<> changed, std::shared_ptr<GameData::MysteryBoxData> box, bool isOtherBoxOpening)
{
    onConfirm = std::move(changed);
    m_mysteryBoxData = box;
    m_isOpenNowOtherBox = isOtherBoxOpening;

    const bool isPaid = isOtherBoxOpening || box->State == MysteryBoxState::OpenNow;
    m_rectPopup->SetHeight(isPaid ? POPUPLONGSIZE : POPUPSHORTSIZE);
    SetButton(isPaid);
    SetBoxInfo(isPaid);
    m_txtGrade->text = box->GetGradeName();
    Equipment::ShowPreset(*m_changerGradeColor, static_cast<int32_t>(box->GetGrade()));
    UITextureLoader::StartLoad(m_rawIcon, box->GetThumbnailPath());
    SetRemainTime();
}

void UIPopup_MysteryBox::SetButton(bool isPaid)
{
    m_objBtnGroup->SetActive(!isPaid);
    m_objCashBtnGroup->SetActive(isPaid);
    if (isPaid)
        Price().Show(*m_unitCurrency, m_objCashBtnCover);
}

void UIPopup_MysteryBox::SetBoxInfo(bool isPaid)
{
    const MysteryBoxWording wording = WordingOf(m_mysteryBoxData->State);
    m_txtTitle->text = FormatTag(wording.title);
    m_txtButton->text = FormatTag(wording.button);
    m_txtCashButton->text = FormatTag(wording.button);
    m_objDesc->SetActive(isPaid || m_mysteryBoxData->State == MysteryBoxState::Open);
    m_txtDesc1->object->SetActive(!isPaid);
    m_txtDesc2->object->SetActive(isPaid);
    (isPaid ? m_txtDesc2 : m_txtDesc1)->text = FormatTag(wording.description);
}

void UIPopup_MysteryBox::SetRemainTime()
{
    const GameData::MysteryBoxData& box = *m_mysteryBoxData;
    m_objRemainTime->SetActive(box.State != MysteryBoxState::Open);
    const bool isLocked = box.State == MysteryBoxState::Lock;
    m_txtRemainTimeDesc->text = FormatTag(isLocked ? "System.Corvane.Controller.Element.UnlockingTakesTime.Name"
                                                   : "System.Corvane.Controller.Element.RemainTime.Name");
    CountdownText::Stop(m_txtRemainTime);
    if (isLocked)
        m_txtRemainTime->text = DateTimeExts::GetCommonRemainTime(TimeSpan::OfMinutes(box.GetUnLockTimeMinute()));
    else if (box.State == MysteryBoxState::OpenNow)
        CountdownText::StartUntil(m_txtRemainTime, box.OpenTime, CountdownText::CommonWords,
                                  {this, [this] { OnReady(); }});
}

// From now on the box opens for free.
void UIPopup_MysteryBox::OnReady()
{
    m_mysteryBoxData->CheckBoxState(/*isLock=*/false);
    SetData(onConfirm, m_mysteryBoxData, /*isOtherBoxOpening=*/false);
}

WaitingPrice UIPopup_MysteryBox::Price() const
{
    if (m_isOpenNowOtherBox)
        return MysteryBoxPrice::ToUnlock(*m_mysteryBoxData);
    return MysteryBoxPrice::ToFinish(*m_mysteryBoxData);
}

void UIPopup_MysteryBox::SendMysteryBoxOpen()
{
    if (m_mysteryBoxData->State == MysteryBoxState::Lock)
        Unlock();
    else
        Finish();
}

void UIPopup_MysteryBox::Unlock()
{
    const WaitingPrice price = Price();
    if (m_isOpenNowOtherBox && !Equipment::CheckPrice(price.currency, price.Amount(),
                                                      "System.Corvane.Controller.TimeNotice.MysteryBox.01.Name"))
        return;
    NetworkManager::WEB<ControllerCalls>()->SendControllerMysteryBoxOpen(m_mysteryBoxData->No, m_mysteryBoxData->Index,
                                                                         /*openType=*/m_isOpenNowOtherBox ? 1 : 0,
                                                                         ThenIfHere{this, [this] { OnAnswered({}); }});
}

void UIPopup_MysteryBox::Finish()
{
    const GameData::MysteryBoxData& box = *m_mysteryBoxData;
    const Then<std::vector<Equipment::Jewel>> opened =
        ThenIfHere{this, [this](auto won) { OnAnswered(std::move(won)); }};

    // The wait may have ended since the popup opened.
    if (box.State == MysteryBoxState::Open || DateTimeExts::IsTimePassed(box.OpenTime)) {
        NetworkManager::WEB<ControllerCalls>()->SendControllerMysteryBoxOpenEnd(box.No, box.Index, opened);
        return;
    }
    const WaitingPrice price = Price();
    if (Equipment::CheckPrice(price.currency, price.Amount(),
                              "System.Corvane.Controller.TimeNotice.MysteryBox.02.Name"))
        NetworkManager::WEB<ControllerCalls>()->SendControllerMysteryBoxOpenEndNow(box.No, box.Index, opened);
}

void UIPopup_MysteryBox::OnAnswered(std::vector<Equipment::Jewel> won)
{
    onConfirm();
    Close();
    UIPopup_MysteryBoxResult::Open(std::move(won), m_mysteryBoxData->GetThumbnailPath());
}

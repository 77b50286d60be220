#include "lobby/account/UIPopup_LoginPC_canvas.h"

#include "app/scenes/SceneManager.h"
#include "engine/system/Application.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "sdk/views/ExternalViews.h"

#include <unicode/idna.h>
#include <unicode/uchar.h>

REGISTER(UIPopup_LoginPC_canvas);

// Returns nothing for a domain that has no ASCII form.
static std::optional<icu::UnicodeString> AsciiDomain(const icu::UnicodeString& domain)
{
    UErrorCode status = U_ZERO_ERROR;
    const std::unique_ptr<icu::IDNA> idna(icu::IDNA::createUTS46Instance(UIDNA_DEFAULT, status));
    icu::UnicodeString ascii;
    icu::IDNAInfo info;
    if (idna)
        idna->nameToASCII(domain, ascii, info, status);
    if (U_FAILURE(status) || info.hasErrors())
        return std::nullopt;
    return ascii;
}

static bool IsEmailPart(const icu::UnicodeString& part)
{
    for (int32_t at = 0; at < part.length(); ++at)
        if (part[at] == u'@' || u_isUWhiteSpace(part[at]))
            return false;
    return !part.isEmpty();
}

bool UIPopup_LoginPC_canvas::IsVaildEmail(std::string_view text)
{
    const size_t at = text.find('@');
    if (at == text.npos)
        return false;
    const auto domain = AsciiDomain(icu::UnicodeString::fromUTF8(text.substr(at + 1)));
    if (!domain || !IsEmailPart(*domain) || !IsEmailPart(icu::UnicodeString::fromUTF8(text.substr(0, at))))
        return false;
    const int32_t dot = domain->indexOf(u'.', 1);
    return dot > 0 && dot < domain->length() - 1;
}

void UIPopup_LoginPC_canvas::OnCreated()
{
    UIBase::OnCreated();
    m_inputPW->selected.Add(this, [this] { OnSelectPW(); });
    m_inputPW->deselected.Add(this, [this] { OnDeselectPW(); });
}

void UIPopup_LoginPC_canvas::Initialize()
{
    UIBase::Initialize();
    ShowPW(false);
    OnChangeValueID(m_inputID->Current());
}

void UIPopup_LoginPC_canvas::OnChangeValueID(std::string text)
{
    m_btnLogin->interactable = IsVaildEmail(text);
}

void UIPopup_LoginPC_canvas::OnClickViewPW()
{
    ShowPW(m_inputPW->isPassword);
}

void UIPopup_LoginPC_canvas::ShowPW(bool show)
{
    m_objPWShow->SetActive(show);
    m_objPWHide->SetActive(!show);
    m_inputPW->isPassword = !show;
}

void UIPopup_LoginPC_canvas::OnSelectPW()
{
    m_inputPW->composes = false;
}

void UIPopup_LoginPC_canvas::OnDeselectPW()
{
    if (m_inputPW)
        m_inputPW->composes = true;
}

void UIPopup_LoginPC_canvas::OnClickConnectGuide()
{
    if (!guideHost.empty())
        Ombrine::ExternalViews::OpenInBrowser(GuideUrl());
}

void UIPopup_LoginPC_canvas::OnClickCloseGuide()
{
    m_PageGuide->SetActive(false);
}

void UIPopup_LoginPC_canvas::OnClickCancel()
{
    SceneManager::RestartGame();
}

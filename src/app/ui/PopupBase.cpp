#include "app/ui/PopupBase.h"

#include "app/ui/UIManager.h"
#include "core/ids/views.h"

REGISTER(PopupBase);

static eUIType TypeFor(const ClassInfo& type)
{
    for (const std::string_view name : type.templates)
        if (const std::optional<eUIType> found = FromName<eUIType>(name))
            return *found;
    if (type.templates.empty())
        Log::Error("{} can't be opened: its REGISTER names no template", type.name);
    else
        Log::Error("{} can't be opened: \"{}\" in its REGISTER is no eUIType", type.name, type.templates.front());
    return eUIType::None;
}

void PopupBase::Close()
{
    if (!UIManager::Instance) {
        SetActive(false);
        return;
    }
    UIManager& manager = *UIManager::Instance;
    const bool isOnTop = manager.FindComponent<PopupBase>(manager.GetCurrentStackedUI()) == this;
    if (isOnTop)
        manager.CloseCurrentUI(); // what lies below hears of it
    else
        manager.ClosePopupUI(this);
}

bool PopupBase::EscapeEvent()
{
    OnClickClose();
    return true;
}

void OpenPopup(const ClassInfo& type, std::function<void(UIBase*)> opened)
{
    const eUIType element = TypeFor(type);
    if (element != eUIType::None)
        UIManager::OpenPopupUIAsync(element, std::move(opened));
    else if (opened)
        opened(nullptr);
}

UIBase* OpenView(const ClassInfo& type)
{
    return UIManager::Instance ? UIManager::Instance->OpenUI(TypeFor(type)) : nullptr;
}

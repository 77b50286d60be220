#include "app/ui/PopupBase.h"

#include "app/ui/UIManager.h"

REGISTER(PopupBase);

static eUIType TypeFor(const ClassInfo& type)
{
    for (const std::string_view name : type.templates)
        if (const std::optional<eUIType> found = FromName<eUIType>(name))
            return *found;
    Log::Error("{} is registered without the name of an element", type.name);
    return eUIType::None;
}

void PopupBase::Close()
{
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
}

UIBase* OpenView(const ClassInfo& type)
{
    return UIManager::Instance->OpenUI(TypeFor(type));
}

#include "net/Controller_NetworkError.h"

#include "core/diagnostics/NotBuilt.h"

void Controller_NetworkError::OnErrorAssetbundleInitializeFail(std::string_view, Action)
{
    return NotBuilt("Controller_NetworkError::OnErrorAssetbundleInitializeFail");
}

void Controller_NetworkError::OnErrorAssetbundleInitializeFail_Manifest(std::string_view, Action)
{
    return NotBuilt("Controller_NetworkError::OnErrorAssetbundleInitializeFail_Manifest");
}

void Controller_NetworkError::OnErrorAssetbundleDownloadFail(std::string_view, Action, Action)
{
    return NotBuilt("Controller_NetworkError::OnErrorAssetbundleDownloadFail");
}

void Controller_NetworkError::OnErrorAssetBundleLoadFail(std::string_view, Action, Action)
{
    return NotBuilt("Controller_NetworkError::OnErrorAssetBundleLoadFail");
}

void Controller_NetworkError::OnErrorIOError(std::string_view, Action, Action)
{
    return NotBuilt("Controller_NetworkError::OnErrorIOError");
}

void Controller_NetworkError::OnErrorTableDataError()
{
    return NotBuilt("Controller_NetworkError::OnErrorTableDataError");
}

UIBase* Controller_NetworkError::GetUI()
{
    return NotBuilt<UIBase*>("Controller_NetworkError::GetUI", nullptr);
}

void Controller_NetworkError::CloseForcely()
{
    return NotBuilt("Controller_NetworkError::CloseForcely");
}

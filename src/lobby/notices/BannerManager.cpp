#include "lobby/notices/BannerManager.h"

#include "assets/DownloadManager.h"
#include "assets/LoadingTipTextureLoader.h"
#include "core/patterns/Singleton.h"
#include "core/text/StringDefine.h"

namespace {
struct BannerSource : Singleton<BannerSource> {
    const std::shared_ptr<LoadingTipTextureLoader> m_loader =
        DownloadManager::GetLoadingTipLoader(/*isBanner=*/true, /*usingUniqueURL=*/true);
};
} // namespace

void BannerManager::SetTexture(std::string_view fileName, RawImage* image, UITextureLoader::OnLoadCompleted loaded)
{
    if (!fileName.starts_with("CDN")) {
        UITextureLoader::StartLoad(image, StringDefine::GetResourcePathByCountry(fileName), std::move(loaded));
        return;
    }
    const size_t separator = fileName.find(';');
    const std::string_view rest = separator == fileName.npos ? "" : fileName.substr(separator + 1);
    std::string path = StringDefine::GetResourcePathByCountry(rest.substr(0, rest.find(';')));
    std::ranges::transform(path, path.begin(), [](unsigned char letter) { return std::tolower(letter); });
    UITextureLoader::StartLoad(image, path, std::move(loaded), BannerSource::Instance()->m_loader);
}

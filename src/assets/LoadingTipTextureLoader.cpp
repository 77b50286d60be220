#include "assets/LoadingTipTextureLoader.h"

#include "assets/AssetBundleManager.h"
#include "assets/DownloadManager.h"
#include "core/io/PathUtil.h"
#include "core/io/SecureKey.h"
#include "core/text/StringDefine.h"
#include "engine/base/Files.h"
#include "engine/base/Reset.h"
#include "engine/graphics/Texture.h"
#include "engine/services/Http.h"
#include "net/web/DownloadRequest.h"

#include <set>

#include <nlohmann/json.hpp>
#include <zlib.h>

namespace {
// The modification date of each cached file, by the file's name.
using ImageIndex = std::map<std::string, std::string>;

struct CachedTexture {
    Ref<Texture> tex;
    bool isBanner = false;
};

// The callbacks that wait for one address. A loading routine waits until its entry has left the list.
using ImageWaiters = std::vector<LoadingTipTextureLoader::SetTexure>;

struct ImageCache {
    std::map<std::string, std::shared_ptr<ImageWaiters>> loadingList;
    std::map<std::string, CachedTexture> cachedTexture;

    // The addresses whose files are known to be current.
    std::set<std::string> sessionCheckedTextures;

    std::optional<ImageIndex> lastModifiedInfo;
    Ref<Texture> defaultPicture;
};

ImageCache s_images;
const bool s_resetsImageCache = OnReset([] { s_images = {}; });

// The index is stored as a DEFLATE stream without a wrapper, which zlib calls a negative window size.
constexpr int RawDeflate = -MAX_WBITS;

std::string DeflateImageIndex(std::string text)
{
    z_stream stream{};
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, RawDeflate, 8, Z_DEFAULT_STRATEGY);
    std::string packed(deflateBound(&stream, text.size()), '\0');
    stream.next_in = reinterpret_cast<Bytef*>(text.data());
    stream.avail_in = static_cast<uInt>(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

// Returns an empty text for a damaged stream, and for one that is too long.
std::string InflateImageIndex(std::string packed)
{
    constexpr size_t LongestIndex = 1 << 20;
    std::string text(LongestIndex, '\0');
    z_stream stream{};
    inflateInit2(&stream, RawDeflate);
    stream.next_in = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_in = static_cast<uInt>(packed.size());
    stream.next_out = reinterpret_cast<Bytef*>(text.data());
    stream.avail_out = static_cast<uInt>(text.size());
    text.resize(inflate(&stream, Z_FINISH) == Z_STREAM_END ? stream.total_out : 0);
    inflateEnd(&stream);
    return text;
}

ImageIndex LoadCacheInfo()
{
    std::string file;
    if (Files::Read(LoadingTipTextureLoader::IndexFile(), file) != FileError::None)
        return {};
    try {
        return ParseJson(InflateImageIndex(std::move(file))).get<ImageIndex>();
    } catch (const std::exception&) {
        return {};
    }
}

ImageIndex& LastModifiedInfo()
{
    if (!s_images.lastModifiedInfo)
        s_images.lastModifiedInfo = LoadCacheInfo();
    return *s_images.lastModifiedInfo;
}

void SaveCacheInfo()
{
    const std::string text = Json(LastModifiedInfo()).dump(-1, ' ', false, Json::error_handler_t::replace);
    Files::Write(LoadingTipTextureLoader::IndexFile(), DeflateImageIndex(text));
}

// Without a date the picture is not stored, and an older file must not stand in for it.
void SaveTextureCache(const std::string& cacheName, std::string_view bytes, const std::string& date)
{
    const std::string file = LoadingTipTextureLoader::Folder() + cacheName;
    if (date.empty() || Files::Write(file, bytes) != FileError::None) {
        Files::Delete(file);
        return;
    }
    LastModifiedInfo()[cacheName] = date;
    SaveCacheInfo();
}

Texture* DecodeImage(std::string_view bytes, const std::string& url)
{
    return Texture::Decode({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()}, url);
}

// Deletes a file that doesn't decode.
Texture* LoadFromCache(const std::string& url, const std::string& cacheName)
{
    const std::string file = LoadingTipTextureLoader::Folder() + cacheName;
    std::string bytes;
    Texture* texture = Files::Read(file, bytes) == FileError::None ? DecodeImage(bytes, url) : nullptr;
    if (!texture) {
        Files::Delete(file);
        LastModifiedInfo().erase(cacheName);
        s_images.sessionCheckedTextures.erase(url);
    }
    return texture;
}

DownloadRequest::Headers ConditionFor(const std::string& cacheName)
{
    const auto date = LastModifiedInfo().find(cacheName);
    if (date == LastModifiedInfo().end() || !Files::Exists(LoadingTipTextureLoader::Folder() + cacheName))
        return {};
    return {{"Cache-Control", "max-age=0"}, {"If-Modified-Since", date->second}};
}

void SetCacheEntry(const std::string& url, CachedTexture entry)
{
    if (Texture* earlier = std::exchange(s_images.cachedTexture[url], entry).tex)
        Destroy(earlier);
    s_images.sessionCheckedTextures.insert(url);
}

Texture* FindCachedImage(const std::string& url)
{
    const auto cached = s_images.cachedTexture.find(url);
    return cached == s_images.cachedTexture.end() ? nullptr : cached->second.tex.Get();
}

void LoadingDone(const std::string& url, Texture* texture)
{
    if (const auto waiting = s_images.loadingList.extract(url))
        for (const auto& loaded : *waiting.mapped())
            if (loaded)
                loaded(texture);
}

bool IsWholeAddress(std::string_view path)
{
    return path.starts_with("http://") || path.starts_with("https://");
}
} // namespace

std::string LoadingTipTextureLoader::Folder()
{
    return PathUtil::GetStorageFilePath("img/");
}

std::string LoadingTipTextureLoader::IndexFile()
{
    return PathUtil::GetStorageFilePath("cacheindex.info");
}

LoadingTipTextureLoader::Place LoadingTipTextureLoader::GetPath(std::string_view textureName) const
{
    return {std::string(textureName), std::string(textureName)};
}

std::string LoadingTipTextureLoader::GetURL(std::string_view path)
{
    return (IsWholeAddress(path) ? "" : DownloadManager::m_szBaseURL + "/").append(path);
}

Texture* LoadingTipTextureLoader::GetTexture(std::string_view, std::string_view path) const
{
    return FindCachedImage(GetURL(path));
}

Routine LoadingTipTextureLoader::LoadTexture(std::string name, std::string path)
{
    if (IsWholeAddress(path))
        name = "fb/" + path.substr(path.rfind('/') + 1);
    return LoadTextureWithCaching(GetURL(path), SecureKey::CalculateMD5(name), nullptr);
}

Routine LoadingTipTextureLoader::LoadTextureWithCaching(std::string url, std::string cacheName, SetTexure loaded)
{
    return Load(m_options, std::move(url), std::move(cacheName), std::move(loaded));
}

Routine LoadingTipTextureLoader::Load(Options options, std::string url, std::string cacheName, SetTexure loaded)
{
    const auto [entry, isFirst] = s_images.loadingList.try_emplace(url, std::make_shared<ImageWaiters>());
    entry->second->push_back(std::move(loaded));
    const std::weak_ptr<ImageWaiters> waiting = entry->second;
    if (isFirst)
        DownloadManager::Instance()->StartRoutine(Fetch(options, url, cacheName));
    while (!waiting.expired())
        co_await NextFrame();
}

Routine LoadingTipTextureLoader::Fetch(Options options, std::string url, std::string cacheName)
{
    if (Texture* cached = FindCachedImage(url))
        co_return LoadingDone(url, cached);
    Texture* texture = s_images.sessionCheckedTextures.contains(url) ? LoadFromCache(url, cacheName) : nullptr;

    // When the server confirms a file that turns out to be damaged, it is asked once more, without a condition.
    for (int32_t attempt = 0; !texture && attempt < 2; ++attempt) {
        const auto request = DownloadRequest::Start(url, options.usingUniqueURL, ConditionFor(cacheName));
        co_await Until(request);
        const HttpCall* reply = request->cWWW();
        if (!reply)
            break;
        if (reply->status == 304) {
            texture = LoadFromCache(url, cacheName);
            continue;
        }
        texture = DecodeImage(reply->body, url);
        if (texture)
            SaveTextureCache(cacheName, reply->body, reply->Header("Last-Modified"));
        break;
    }

    if (texture) {
        SetCacheEntry(url, {texture, options.isBanner});
    } else if (!options.isBanner) {
        if (!s_images.defaultPicture)
            co_await AssetBundleManager::LoadStreamingTexture(std::string(StringDefine::DefaultLoadingFullPath),
                                                              [](Texture* read) { s_images.defaultPicture = read; });
        texture = s_images.defaultPicture;
    }
    LoadingDone(url, texture);
}

void LoadingTipTextureLoader::DisposeCacheAll(bool abortLoads, bool clearChecked)
{
    DisposeCache(/*banners=*/true);
    DisposeCache(/*banners=*/false);
    if (abortLoads)
        s_images.loadingList.clear();
    if (clearChecked)
        s_images.sessionCheckedTextures.clear();
}

void LoadingTipTextureLoader::DisposeCache(bool banners)
{
    std::erase_if(s_images.cachedTexture, [banners](const auto& entry) {
        const CachedTexture& cached = entry.second;
        if (cached.isBanner == banners && cached.tex)
            Destroy(cached.tex.Get());
        return cached.isBanner == banners;
    });
}

#include "app/widgets/UITextureLoader.h"

#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "assets/LoadedAssetBundle.h"
#include "assets/Utility.h"
#include "core/ids/scenes.h"
#include "core/text/StringExts.h"
#include "engine/ui/Image.h"

REGISTER(UITextureLoader);

// --- Sources ---

auto UITextureLoader::TextureAssetLoader::GetPath(std::string_view textureName) const -> Place
{
    auto [folder, name] = AssetBundles::Utility::SplitBundleName(textureName);
    return {std::move(folder), std::move(name)};
}

Routine UITextureLoader::TextureAssetLoader::LoadTexture(std::string name, std::string path)
{
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    const std::string fullName = AssetBundles::Utility::GetFullName(name, path);
    const AssetLoadOptions options{.type = LoadAssetType::Texture};
    if (assets)
        co_await assets->ResourceLoad<Texture>(fullName, options);
}

Texture* UITextureLoader::TextureAssetLoader::GetTexture(std::string_view name, std::string_view path) const
{
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    return assets ? assets->GetAsset<Texture>(AssetBundles::Utility::GetFullName(name, path)) : nullptr;
}

// --- Jobs ---

bool UITextureLoader::StartLoad(RawImage* image, std::string_view name, OnLoadCompleted completed,
                                std::shared_ptr<ICustomTextureLoader> source)
{
    if (!image)
        return false;
    UITextureLoader* loader = UIManager::TextureLoader();
    if (!loader) {
        if (completed)
            completed(image, false);
        return false;
    }

    loader->AbortJobsOf(image);
    if (name.empty()) {
        image->SetEnabled(false);
        image->texture = nullptr;
        return true;
    }
    auto job = std::make_shared<LoaderParams>();
    job->target = image;
    job->callback = std::move(completed);
    job->loader = source ? std::move(source) : loader->m_loaderImpl;
    const ICustomTextureLoader::Place place = job->loader->GetPath(name);
    job->textureName = StringExts::ToCanonicalizedPath(place.fileName);
    job->rootPath = StringExts::ToCanonicalizedPath(place.path);
    return loader->StartJob(std::move(job));
}

// Finds a picture whose bundle is on the device, so that it comes into sight together with its screen or card.
static Texture* LoadAtOnce(const std::string& name, const std::string& folder)
{
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    const std::string bundleName = AssetBundleManager::GetResourceBundleName(name, folder, LoadAssetType::Texture);
    if (!assets || !assets->LoadAssetBundle(bundleName, /*downloadOnly=*/false, /*dontRemove=*/false))
        return nullptr;
    const LoadedAssetBundle* bundle = assets->GetLoadedAssetBundle(bundleName);
    return bundle && bundle->m_AssetBundle ? bundle->m_AssetBundle->Load<Texture>(name).Get() : nullptr;
}

bool UITextureLoader::StartJob(Job job)
{
    RawImage& image = *job->target;
    Texture* texture = GetTextureOnPool(job->Key());
    const bool isCached = texture;

    // More pictures than these would hold up the frame.
    if (!isCached && job->loader == m_loaderImpl && m_jobsQueued.size() < kSimultanceWorkSlot)
        texture = LoadAtOnce(job->textureName, job->rootPath);
    if (texture) {
        // What is left of the job takes the picture to the cache, and keeps its bundle open.
        if (!isCached)
            m_jobsQueued.emplace_back(std::make_shared<LoaderParams>(*job))->aborted = true;
        const bool isNew = image.texture != texture;
        EndJob(*job, texture);
        return isNew;
    }
    image.SetEnabled(false);
    image.texture = nullptr;
    m_jobsQueued.push_back(std::move(job));
    return false;
}

// Drops the jobs of destroyed images too. A running job keeps its worker, so that its picture reaches the cache.
void UITextureLoader::AbortJobsOf(const RawImage* image)
{
    const auto isStale = [image](const Job& job) { return !job->target || job->target == image; };
    for (const Job& job : m_jobsInProgressing)
        job->aborted |= isStale(job);
    std::erase_if(m_jobsQueued, isStale);
}

void UITextureLoader::OnFrame()
{
    while (!m_jobsQueued.empty() && m_jobsInProgressing.size() < kSimultanceWorkSlot) {
        const Job job = m_jobsInProgressing.emplace_back(std::move(m_jobsQueued.front()));
        m_jobsQueued.pop_front();
        job->worker = StartRoutine(Work(job));
    }
}

Routine UITextureLoader::Work(Job job)
{
    if (onBeginLoad)
        onBeginLoad(job->target);
    Texture* texture = nullptr;
    try {
        co_await job->loader->LoadTexture(job->textureName, job->rootPath);
        texture = job->loader->GetTexture(job->textureName, job->rootPath);
    } catch (...) {
        LogException("loading a picture");
    }
    SetTextureOnPool(job->Key(), texture);
    std::erase(m_jobsInProgressing, job);
    if (!job->aborted)
        EndJob(*job, texture);
    if (onEndLoad)
        onEndLoad(job->target);
}

void UITextureLoader::EndJob(const LoaderParams& job, Texture* texture)
{
    // The callback belongs to the screen of the image, so it falls away with the image.
    if (!job.target)
        return;
    if (texture) {
        job.target->texture = texture;
        job.target->SetEnabled(true);
    }
    if (job.callback)
        job.callback(job.target, texture != nullptr);
}

// The running jobs start again, before all others, when the loader is enabled again.
void UITextureLoader::OnDisabled()
{
    for (const Job& job : m_jobsInProgressing)
        job->worker.Stop();
    m_jobsQueued.insert(m_jobsQueued.begin(), m_jobsInProgressing.begin(), m_jobsInProgressing.end());
    m_jobsInProgressing.clear();
}

void UITextureLoader::PurgeAllJobs()
{
    for (const Job& job : std::exchange(m_jobsInProgressing, {}))
        job->worker.Stop();
    m_jobsQueued.clear();
}

// --- The cache ---

void UITextureLoader::SetTextureOnPool(const std::string& key, Texture* texture)
{
    if (texture && !GetTextureOnPool(key))
        m_texturePool[key] = texture;
}

Texture* UITextureLoader::GetTextureOnPool(const std::string& key) const
{
    const auto found = m_texturePool.find(key);
    return found == m_texturePool.end() ? nullptr : found->second.Get();
}

// --- Nothing calls these yet ---

auto UITextureLoader::TextureStreamingAssetLoader::GetPath(std::string_view textureName) const -> Place
{
    auto [folder, name] = AssetBundles::Utility::SplitBundleFileName(textureName);
    return {std::move(folder), std::move(name)};
}

Routine UITextureLoader::TextureStreamingAssetLoader::LoadTexture(std::string name, std::string path)
{
    return AssetBundleManager::LoadStreamingTexture(path + "/" + name, [this](Texture* loaded) { m_texture = loaded; });
}

Texture* UITextureLoader::TextureStreamingAssetLoader::GetTexture(std::string_view, std::string_view) const
{
    return m_texture;
}

#pragma once
#include "engine/scene/Component.h"

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string_view>

// Loads pictures into images by name, several at a time, and caches them. The one loader lies on the UI root.
class UITextureLoader : public Component {
public:
    using OnLoadCompleted = std::function<void(RawImage* image, bool succeeded)>;
    using OnGlobalLoadEvent = std::function<void(RawImage* image)>;

    // A source of pictures.
    struct ICustomTextureLoader {
        struct Place {
            std::string path;
            std::string fileName;
        };

        virtual ~ICustomTextureLoader() = default;
        virtual Place GetPath(std::string_view textureName) const = 0;
        virtual Routine LoadTexture(std::string name, std::string path) = 0;

        // Returns null when the load has failed.
        virtual Texture* GetTexture(std::string_view name, std::string_view path) const = 0;
    };

    // The default source: a name is the path of a picture in the bundles.
    struct TextureAssetLoader : ICustomTextureLoader {
        Place GetPath(std::string_view textureName) const override;
        Routine LoadTexture(std::string name, std::string path) override;
        Texture* GetTexture(std::string_view name, std::string_view path) const override;
    };

    // The source of pictures that ship with the program. It holds only the one that it loaded last.
    // No loader has this source yet.
    struct TextureStreamingAssetLoader : ICustomTextureLoader {
        Place GetPath(std::string_view textureName) const override;
        Routine LoadTexture(std::string name, std::string path) override;
        Texture* GetTexture(std::string_view name, std::string_view path) const override;

    private:
        Ref<Texture> m_texture;
    };

    static constexpr size_t kSimultanceWorkSlot = 18;

    // Starts to load the picture `name` into `image`, which is disabled until the picture is there. For a picture that
    // is cached or on the device, `completed` mostly runs before this function returns. A later request for the same
    // image replaces the earlier one, whose callback never runs. An empty name clears the image and calls nothing.
    //
    // Returns true when the call itself has changed what the image shows. Without a UI root, every load fails.
    static bool StartLoad(RawImage* image, std::string_view name, OnLoadCompleted completed = {},
                          std::shared_ptr<ICustomTextureLoader> source = nullptr);

    // Forgets every job without calling back.
    void PurgeAllJobs();

    // Forgets the cached pictures without destroying them.
    void ClearTexturePool() { m_texturePool.clear(); }

    bool IsActive() const { return !m_jobsQueued.empty() || !m_jobsInProgressing.empty(); }

    // A key is folder and name, joined by "/" and in lower case. A picture that is cached already is not replaced.
    void SetTextureOnPool(const std::string& key, Texture* texture);
    Texture* GetTextureOnPool(const std::string& key) const;

    void OnFrame() override;
    void OnDisabled() override;

    // These run when a worker begins and ends a job.
    OnGlobalLoadEvent onBeginLoad;
    OnGlobalLoadEvent onEndLoad;

    FIELDS_OF(UITextureLoader, Component)

private:
    // One job.
    struct LoaderParams {
        std::string Key() const { return rootPath + "/" + textureName; }

        Ref<RawImage> target;
        std::string textureName;
        std::string rootPath;
        OnLoadCompleted callback;
        std::shared_ptr<ICustomTextureLoader> loader;
        RoutineHandle worker;

        // A later request has replaced this one.
        bool aborted = false;
    };

    using Job = std::shared_ptr<LoaderParams>;

    bool StartJob(Job job);
    void AbortJobsOf(const RawImage* image);
    Routine Work(Job job);
    static void EndJob(const LoaderParams& job, Texture* texture);

    std::map<std::string, Ref<Texture>> m_texturePool;
    std::deque<Job> m_jobsQueued;
    std::vector<Job> m_jobsInProgressing;
    std::shared_ptr<ICustomTextureLoader> m_loaderImpl = std::make_shared<TextureAssetLoader>();
};

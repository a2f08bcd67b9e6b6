#pragma once

#include "assets/OnWorker.hpp"
#include "assets/bundles/AssetBundleManager.hpp"
#include "engine/ui/Sprite.hpp"

#include <variant>

/// Holds what one family of screens has loaded from asset bundles, by tags and numbers, until the screens let go of it.
/// It keeps those bundles open. To load ends in a callback, also when there is no such thing; only what is stopped
/// never comes.
class HolderBase : public Component {
public:
    FIELDS()

    /// With the bundles, if they are to close too.
    virtual void DisposeAll(bool isAssetBundleClear);
    /// What was loaded stays.
    void DisposeAssetBundle() { bundles.clear(); }

protected:
    using Loaded = std::variant<std::monostate, Asset<DataAsset>, Asset<Sprite>>;
    /// Where something comes from: a bundle, and one asset of it, or its first of the class.
    struct Source {
        std::string path, name;
        /// Fills the last argument; the condition says when.
        Condition (*load)(const AssetBundlePlayer& bundle, const std::string& name, std::shared_ptr<Loaded> loaded);
    };

    template <class T>
    static Source SourceOf(const std::string& path, const std::string& name = "") {
        return {path, name, &LoadFrom<T>};
    }
    /// Does nothing but run the callback when there is one of this number. With `isLoading` the player sees the loading
    /// overlay, as always when something has to be downloaded.
    void Load(int tag, std::int32_t id, const Source& source, Callback onFinish, bool isLoading = true);
    /// The same with an asset that the app brings along, as it was when the app was built.
    template <class T>
    void LoadOfApp(int tag, std::int32_t id, const std::string& name, Callback onFinish);
    /// Opens a bundle ahead of its use.
    void Open(const std::string& path, Callback onFinish);
    void Add(int tag, std::int32_t id, const Loaded& loaded);

    /// The first of the number; absent when there is none, or one of another class.
    template <class T>
    Asset<T> Get(int tag, std::int32_t id) const;
    bool Has(int tag, std::int32_t id) const { return Find(tag, id) != nullptr; }
    /// By its name or the end of it, such as "home" for "ui/home"; empty when it isn't held.
    std::string FindSprite(int tag, const std::string& name) const;
    void Dispose(int tag);
    /// Only one, with the bundle that it came from.
    void Dispose(int tag, std::int32_t id, const std::string& path);

private:
    struct Held {
        int tag;
        std::int32_t id;
        Loaded loaded;
    };

    template <class T>
    static Condition LoadFrom(const AssetBundlePlayer& bundle, const std::string& name, std::shared_ptr<Loaded> loaded);
    const Loaded* Find(int tag, std::int32_t id) const;
    Routine OpenProc(std::string path, bool isLoading);
    Routine OpenOnlyProc(std::string path, Callback onFinish);
    Routine LoadProc(int tag, std::int32_t id, Source source, Callback onFinish, bool isLoading);

    std::vector<Held> held;
    std::map<std::string, AssetBundleManager::Handle> bundles; // by their paths
};

template <class T>
void HolderBase::LoadOfApp(int tag, std::int32_t id, const std::string& name, Callback onFinish) {
    if (Has(tag, id))
        return onFinish();
    const auto loaded = std::make_shared<Asset<DataAsset>>();
    OnWorker(
        name, [name, loaded] { *loaded = Asset<DataAsset>(Asset<T>::Load(name)); },
        Bound(this, [this, tag, id, loaded, onFinish] {
            if (*loaded && !Has(tag, id))
                Add(tag, id, *loaded);
            onFinish();
        }));
}

template <class T>
Asset<T> HolderBase::Get(int tag, std::int32_t id) const {
    const Loaded* const loaded = Find(tag, id);
    if constexpr (std::same_as<T, Sprite>) {
        const auto* const sprite = std::get_if<Asset<Sprite>>(loaded);
        return sprite ? *sprite : Asset<Sprite>();
    } else {
        const auto* const data = std::get_if<Asset<DataAsset>>(loaded);
        return data && dynamic_cast<const T*>(data->Get().get()) ? data->template As<T>() : Asset<T>();
    }
}

template <class T>
Condition HolderBase::LoadFrom(const AssetBundlePlayer& bundle, const std::string& name,
                               std::shared_ptr<Loaded> loaded) {
    using Kind = std::conditional_t<std::same_as<T, Sprite>, Sprite, DataAsset>;
    return [request = bundle.LoadAssetAsync<T>(name), loaded] {
        if (request && request->KeepWaiting())
            return Waiting::On;
        if (request && request->GetAsset())
            *loaded = Asset<Kind>(request->GetAsset());
        return Waiting::Over;
    };
}

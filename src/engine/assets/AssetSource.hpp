#pragma once

#include "engine/assets/AssetStore.hpp"
#include "engine/files/Content.hpp"

#include <mutex>
#include <set>
#include <tuple>
#include <vector>

class DataAsset;
struct Sprite;
class Texture;
class TypeTable;

/// Files with the assets that are loaded from them: those of the app itself, or those of one bundle. What an asset
/// refers to is looked for in its own source first, then in those that this one needs; so two bundles may hold
/// different pictures of one name. Whoever names an asset without loading another finds it in the newest open bundle
/// that has it, else among the app's own.
class AssetSource : public std::enable_shared_from_this<AssetSource> {
public:
    using Needs = std::vector<std::shared_ptr<AssetSource>>;

    AssetSource(Content files, const TypeTable& types, Needs needs = {});
    AssetSource(const AssetSource&) = delete;
    AssetSource& operator=(const AssetSource&) = delete;

    /// That of the asset which this thread loads; the app's own when it loads none.
    static AssetSource& Current();

    const Content& Files() const { return files; }
    const TypeTable& Types() const { return types; }

    /// From now on, and for as long as the bundle lives, its files are found here, also in place of older ones; the
    /// newest come first.
    void AddOpen(const std::shared_ptr<AssetSource>& bundle);
    /// Any file, such as a template, from wherever it is found. Throws when there is none.
    std::string Read(const std::string& path) { return OwnerOf(path)->files.Read(path); }
    bool Has(const std::string& path) { return OwnerOf(path)->files.Has(path); }
    /// Those of the newest open bundle in which this folder lies, and before there is one these here: for what the app
    /// can't be without, and yet shall have as it is today.
    std::shared_ptr<const Content> NewestWith(std::string_view folder);

    /// Any thread may load. Throws when neither this source nor one that it needs has such an asset.
    template <class T>
    Asset<T> Load(const std::string& name) {
        const Turn turn(*this);
        return Asset<T>::Load(name);
    }

    /// Load would give it at once.
    template <class T>
    bool IsLoaded(const std::string& name) {
        return std::get<AssetStore<T>>(OwnerOf(T::FileOf(name))->stores).IsLoaded(name);
    }

    /// All of a class, in the order of their names. What can't be loaded is logged.
    template <class T>
    std::vector<Asset<T>> LoadAll(std::size_t most = SIZE_MAX);
    /// Absent when there is none.
    template <class T>
    Asset<T> LoadFirst() {
        const std::vector<Asset<T>> first = LoadAll<T>(1);
        return first.empty() ? Asset<T>() : first.front();
    }

    /// Frees what nobody holds, also in the open bundles.
    std::size_t Sweep();

private:
    template <class T>
    friend Asset<T> NamedAsset(const std::string& name);

    /// While it lasts, this thread looks for assets here.
    class Turn {
    public:
        explicit Turn(AssetSource& source);
        Turn(const Turn&) = delete;
        Turn& operator=(const Turn&) = delete;
        ~Turn();

    private:
        AssetSource* const outer;
    };

    template <class T>
    typename AssetStore<T>::Load Reader();
    /// This one when there is none.
    std::shared_ptr<AssetSource> OwnerOf(const std::string& path);
    /// The newest first.
    std::vector<std::shared_ptr<AssetSource>> OpenBundles();
    bool IsRenewed(const std::string& path);

    const Content files;
    const TypeTable& types;
    const Needs needs;
    std::tuple<AssetStore<DataAsset>, AssetStore<Sprite>, AssetStore<Texture>> stores; // those that hold others first

    std::mutex mutex; // guards what follows
    std::vector<std::weak_ptr<AssetSource>> openBundles;
    std::set<std::string> renewed; // files that are here, and were in a bundle, too
};

/// The asset of this name and kind, as whoever loads now means it.
template <class T>
Asset<T> NamedAsset(const std::string& name) {
    return std::get<AssetStore<T>>(AssetSource::Current().OwnerOf(T::FileOf(name))->stores).Get(name);
}

template <class T>
std::vector<Asset<T>> AssetSource::LoadAll(std::size_t most) {
    const std::string pattern = T::FileOf("*");
    const std::size_t start = pattern.find('*'), ending = pattern.size() - start - 1;
    std::vector<Asset<T>> all;
    for (const std::string& path : files.PathsIn(pattern.substr(0, start))) {
        if (all.size() >= most)
            break;
        const std::string name = path.substr(start, path.size() - start - ending);
        Guard("asset " + name, [&] {
            const Turn turn(*this);
            const auto asset = T::Named(name);
            if (dynamic_cast<const T*>(asset.Get().get()))
                all.push_back(asset.template As<T>());
        });
    }
    return all;
}

/*
 * Loads assets from one set of files and decides which source answers for a path. While a Reader's
 * function reads an asset, a Turn makes its source the current one for the thread, so that
 * references inside the asset are looked up from there. OwnerOf weighs the source's own files, the
 * sources it needs and the open bundles. The mutex guards the list of bundles and the renewed
 * paths.
 */
#include "engine/assets/AssetSource.hpp"

#include "engine/Application.hpp"
#include "engine/assets/DataAsset.hpp"
#include "engine/core/LogPlace.hpp"
#include "engine/drawing/Texture.hpp"
#include "engine/ui/Sprite.hpp"

#include <algorithm>
#include <ranges>

namespace {

// One for each thread, so that loading on one doesn't change where another looks.
thread_local AssetSource* current = nullptr;

}

// Turns nest: each remembers the one outside it and puts it back at its end, also when reading
// throws.
AssetSource::Turn::Turn(AssetSource& source) : outer(std::exchange(current, &source)) {}

AssetSource::Turn::~Turn() {
    current = outer;
}

AssetSource& AssetSource::Current() {
    return current ? *current : *Application::Current().GetAssets();
}

/// What the asset refers to is looked for here, whoever asked for it.
template <class T>
typename AssetStore<T>::Load AssetSource::Reader() {
    // The function keeps this, so the source must stay at its address for as long as its stores
    // load.
    return [this](const std::string& name) {
        const Turn turn(*this);
        const LogPlace place(T::FileOf(name));
        return T::Read(name, files.Read(T::FileOf(name)));
    };
}

AssetSource::AssetSource(Content files, const TypeTable& types, Needs needs)
    : files(std::move(files)), types(types), needs(std::move(needs)),
      stores(Reader<DataAsset>(), Reader<Sprite>(), Reader<Texture>()) {}

void AssetSource::AddOpen(const std::shared_ptr<AssetSource>& bundle) {
    std::vector<std::string> both = bundle->files.PathsIn();
    std::erase_if(both, [this](const std::string& path) { return !files.Has(path); });
    const std::lock_guard lock(mutex);
    // Paths stay here after their bundle has closed. OwnerOf then finds no open bundle with the
    // path and falls back to the own file.
    renewed.insert(both.begin(), both.end());
    std::erase_if(openBundles, [](const auto& other) { return other.expired(); });
    openBundles.push_back(bundle);
}

bool AssetSource::IsRenewed(const std::string& path) {
    const std::lock_guard lock(mutex);
    return renewed.contains(path);
}

std::vector<std::shared_ptr<AssetSource>> AssetSource::OpenBundles() {
    const std::lock_guard lock(mutex);
    std::vector<std::shared_ptr<AssetSource>> open;
    // Backwards, so that the bundle opened last comes first and wins in every search.
    for (const auto& bundle : std::views::reverse(openBundles))
        if (auto living = bundle.lock())
            open.push_back(std::move(living));
    return open;
}

std::shared_ptr<AssetSource> AssetSource::OwnerOf(const std::string& path) {
    const auto has = [&path](const auto& source) { return source->files.Has(path); };
    const bool isOwn = files.Has(path);
    // A needed source decides for itself, so its file may in turn be replaced by one of the
    // bundles open there.
    if (const auto owner = std::ranges::find_if(needs, has); !isOwn && owner != needs.end())
        return (*owner)->OwnerOf(path);
    // An own file that no bundle has replaced is used without a search through the bundles.
    if (!isOwn || IsRenewed(path)) {
        const auto open = OpenBundles();
        if (const auto owner = std::ranges::find_if(open, has); owner != open.end())
            return *owner;
    }
    // Shares no ownership: the pointer doesn't keep this source alive and mustn't outlive it.
    return {std::shared_ptr<void>(), this};
}

// The newest bundle with anything in the folder answers for the whole folder; files of several
// bundles aren't merged. The pointer to its content keeps that bundle alive.
std::shared_ptr<const Content> AssetSource::NewestWith(std::string_view folder) {
    for (const std::shared_ptr<AssetSource>& bundle : OpenBundles())
        if (!bundle->files.PathsIn(folder).empty())
            return {bundle, &bundle->files};
    return {std::shared_ptr<void>(), &files};
}

std::size_t AssetSource::Sweep() {
    std::size_t freed = std::apply([](auto&... store) { return (store.Sweep() + ...); }, stores);
    // OpenBundles gives a list of its own, so the mutex isn't held while the bundles sweep.
    for (const auto& bundle : OpenBundles())
        freed += bundle->Sweep();
    return freed;
}

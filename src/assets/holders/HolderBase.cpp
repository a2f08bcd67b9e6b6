#include "assets/holders/HolderBase.hpp"

#include <algorithm>

void HolderBase::DisposeAll(bool isAssetBundleClear) {
    StopAllCoroutines();
    held.clear();
    if (isAssetBundleClear)
        DisposeAssetBundle();
}

void HolderBase::Dispose(int tag) {
    std::erase_if(held, [tag](const Held& other) { return other.tag == tag; });
}

void HolderBase::Dispose(int tag, std::int32_t id, const std::string& path) {
    std::erase_if(held, [=](const Held& other) { return other.tag == tag && other.id == id; });
    bundles.erase(path);
}

void HolderBase::Add(int tag, std::int32_t id, const Loaded& loaded) {
    held.push_back({tag, id, loaded});
}

const HolderBase::Loaded* HolderBase::Find(int tag, std::int32_t id) const {
    const auto found =
        std::ranges::find_if(held, [&](const Held& other) { return other.tag == tag && other.id == id; });
    return found == held.end() ? nullptr : &found->loaded;
}

std::string HolderBase::FindSprite(int tag, const std::string& name) const {
    for (const Held& other : held)
        if (const auto* const sprite = std::get_if<Asset<Sprite>>(&other.loaded); sprite && other.tag == tag)
            if (const std::string full = sprite->Name(); full == name || full.ends_with("/" + name))
                return full;
    return "";
}

void HolderBase::Load(int tag, std::int32_t id, const Source& source, Callback onFinish, bool isLoading) {
    if (Has(tag, id))
        onFinish();
    else
        StartCoroutine(LoadProc(tag, id, source, std::move(onFinish), isLoading));
}

void HolderBase::Open(const std::string& path, Callback onFinish) {
    if (bundles.contains(path))
        onFinish();
    else
        StartCoroutine(OpenOnlyProc(path, std::move(onFinish)));
}

Routine HolderBase::LoadProc(int tag, std::int32_t id, Source source, Callback onFinish, bool isLoading) {
    const auto loaded = std::make_shared<Loaded>();
    {
        const auto view = isLoading ? AssetBundleManager::Instance()->ShowLoading(false) : nullptr;
        co_yield OpenProc(source.path, isLoading);
        if (const auto bundle = bundles.find(source.path); bundle != bundles.end())
            co_yield source.load(*bundle->second, source.name, loaded);
    }
    if (loaded->index() == 0)
        Log("asset holder", "nothing in " + source.path + ' ' + source.name);
    else
        Add(tag, id, *loaded);
    onFinish();
}

/// Only loading screens do that, which show how far they are.
Routine HolderBase::OpenOnlyProc(std::string path, Callback onFinish) {
    co_yield OpenProc(path, false);
    onFinish();
}

/// One that can't be had isn't kept: the next load tries again.
Routine HolderBase::OpenProc(std::string path, bool isLoading) {
    AssetBundleManager& manager = *AssetBundleManager::Instance();
    if (const auto open = bundles.find(path);
        open != bundles.end() && open->second->AssetBundleNameWithVariant() == manager.ApplyVariantName(path))
        co_return;
    const bool isCached = manager.IsCachedAssetBundle(path);
    const auto view = isLoading || !isCached ? manager.ShowLoading(!isCached) : nullptr;
    const AssetBundleManager::Handle bundle = manager.LoadAssetBundle(path);
    co_yield bundle;
    if (bundle->Assets())
        bundles[path] = bundle;
}

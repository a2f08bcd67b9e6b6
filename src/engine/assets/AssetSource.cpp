#include "engine/assets/AssetSource.hpp"

#include "engine/Application.hpp"
#include "engine/assets/DataAsset.hpp"
#include "engine/drawing/Texture.hpp"
#include "engine/ui/Sprite.hpp"

#include <algorithm>

namespace {

thread_local AssetSource* current = nullptr;

}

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
    return [this](const std::string& name) {
        const Turn turn(*this);
        return T::Read(name, files.Read(T::FileOf(name)));
    };
}

AssetSource::AssetSource(Content files, const TypeTable& types, Needs needs)
    : files(std::move(files)), types(types), needs(std::move(needs)),
      stores(Reader<DataAsset>(), Reader<Sprite>(), Reader<Texture>()) {}

AssetSource& AssetSource::OwnerOf(const std::string& path) {
    if (files.Has(path))
        return *this;
    const auto owner = std::ranges::find_if(needs, [&path](const auto& source) { return source->files.Has(path); });
    return owner == needs.end() ? *this : **owner;
}

std::size_t AssetSource::Sweep() {
    return std::apply([](auto&... store) { return (store.Sweep() + ...); }, stores);
}

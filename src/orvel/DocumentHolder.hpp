#pragma once

#include "orvel/DocumentRoot.hpp"

#include <mutex>

namespace Orvel {

/// What the keys of a packed document refer to, since the document itself holds only numbers.
struct ReferenceHolder {
    struct Resource {
        std::string name;
        Asset<DataAsset> reference; // curves and commands; clips and templates are known by their name alone
    };

    std::vector<Resource> resources;
    std::vector<Vector3> vectors;
    std::vector<Color> colors;
    std::vector<Gradient> gradients;
    std::vector<AnimationCurve> curves;
    std::vector<std::string> strings;
};

/// The document as a block of bytes, and the other way round. What is damaged throws.
std::string ToBinary(const DocumentRoot& document, ReferenceHolder& references);
DocumentRoot FromBinary(std::string_view block, const ReferenceHolder& references);

/// A packed document of actions. The file is written by people, as DocumentRoot and TimelineKey describe it, and packed
/// as it is read.
class DocumentHolder : public DataAsset {
public:
    ReferenceHolder referenceHolder;
    std::string orvelBinary;

    void FromJson(const Json& written);

    /// Unpacked by the first who asks, on any thread. Throws when it is damaged.
    std::shared_ptr<const DocumentRoot> Unpack() const;

private:
    mutable std::mutex mutex;
    mutable std::shared_ptr<const DocumentRoot> unpacked;
};

}

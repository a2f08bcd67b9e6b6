#include "figures/figure/Faces.hpp"

#include "engine/files/Content.hpp"
#include "engine/records/FileRecords.hpp"
#include "engine/scenario/AdvSettings.hpp"

namespace {

struct Master {
    std::vector<AdvFace> faces;
    FIELDS(faces)
};

std::string PathOf(const std::string& name) {
    return "faces/" + name + ".json";
}

}

std::vector<std::string> AddFaces(Content& content) {
    constexpr const char* MASTER = "data/demo/master.json";
    std::vector<std::string> names;
    if (content.Has(MASTER))
        for (const AdvFace& face : FromFile<Master>(content, MASTER).faces) {
            content.Add(PathOf(face.label), ToJsonText(static_cast<const AdvExpression&>(face)));
            names.push_back(face.label);
        }
    return names;
}

FigurePose ReadFace(const Content& content, const std::string& name) {
    const auto face = FromJsonText<AdvExpression>(content.Read(PathOf(name)));
    return {.nod = face.nod,
            .tilt = face.tilt,
            .lids = face.lids,
            .gazeX = face.gazeX,
            .gazeY = face.gazeY,
            .mouth = face.mouth,
            .brows = face.brows,
            .joy = face.joy,
            .frown = face.frown,
            .slant = face.slant,
            .wince = face.wince};
}

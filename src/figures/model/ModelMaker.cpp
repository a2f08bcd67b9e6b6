#include "figures/model/ModelMaker.hpp"

#include "engine/records/FileRecords.hpp"
#include "figures/figure/Faces.hpp"
#include "figures/model/CircleMaker.hpp"
#include "figures/model/MagicMaker.hpp"
#include "figures/model/PropMaker.hpp"
#include "figures/model/SignMaker.hpp"
#include "figures/model/WeatherMaker.hpp"
#include "figures/places/Places.hpp"

std::shared_ptr<const SpaceMesh> MakeModel(const Content& content, const std::string& name) {
    const std::size_t slash = name.rfind('/');
    if (name == "shadow")
        return MakeShadow();
    if (name == "magic-circle")
        return MakeMagicCircle();
    if (slash == name.npos)
        return nullptr;
    const std::string owner = name.substr(0, slash), part = name.substr(slash + 1);
    if (owner == "weather")
        return MakeWeather(part);
    if (owner == "magic")
        return MakeMagic(part);
    if (owner == "signs")
        return MakeSign(part);
    if (owner == "props")
        return MakeProp(part);
    if (owner == "stages")
        return MakeStage(FromFile<StageLook>(content, name + ".json"), "");
    if (owner.starts_with("stages/"))
        return MakeStage(FromFile<StageLook>(content, owner + ".json"), part);
    ModelMaker maker(Look::Read(content, owner));
    if (part == "body")
        return maker.Body();
    if (part == "face")
        return maker.Face();
    if (part.starts_with("face "))
        return maker.Face(ReadFace(content, part.substr(5)));
    if (part == "hair")
        return maker.Hair();
    if (part == "weapon" || part == "left-weapon")
        return maker.Weapon(part == "weapon" ? 1.0f : -1.0f);
    return nullptr;
}

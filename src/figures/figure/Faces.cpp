#include "figures/figure/Faces.hpp"

const std::map<std::string, FigurePose>& Faces() {
    static const std::map<std::string, FigurePose> FACES{
        {"calm", {}},
        {"happy", {.brows = 0.4f, .joy = 0.55f}},
        {"laughing", {.nod = -0.3f, .mouth = 0.7f, .brows = 0.5f, .joy = 1}},
        {"sly", {.tilt = 0.9f, .lids = 0.4f, .gazeX = 0.7f, .brows = -0.3f, .joy = 0.35f, .slant = -0.5f}},
        {"puzzled", {.tilt = 1.4f, .gazeX = 0.5f, .gazeY = 0.5f, .brows = 0.9f, .frown = 0.6f, .slant = 0.5f}},
        {"stern", {.nod = 0.4f, .lids = 0.15f, .brows = -0.9f, .frown = 0.8f, .slant = -1}},
        {"worried", {.nod = 0.3f, .tilt = -0.5f, .gazeX = -0.5f, .brows = 0.6f, .frown = 0.75f, .slant = 1}},
        {"startled", {.nod = -0.7f, .mouth = 1.2f, .brows = 1.6f, .slant = 0.6f}},
        {"sad", {.nod = 0.9f, .lids = 0.4f, .gazeY = -0.7f, .brows = 0.3f, .frown = 0.75f, .slant = 1.2f}},
        {"asleep", {.nod = 1, .lids = 1}},
    };
    return FACES;
}

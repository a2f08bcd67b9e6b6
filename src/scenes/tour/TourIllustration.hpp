#pragma once

#include "graphics/illustration/CharDetailsAnimation.hpp"
#include "scenes/tour/TourPage.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

class DetailedData;

/// Shows the living illustration of every character, one after the other.
class TourIllustration : public TourPage {
public:
    Ref<GameObject> stage; // holds the illustration
    Ref<ButtonExpansion> previous, next;
    FIELDS_OF(TourPage, stage, previous, next)
    OPERATIONS_OF(TourPage, OnStep)

    void SetUpScene() override;
    void OnStep(int by);
    CharDetailsAnimation& Illustration() { return *illustration; }

private:
    void Show(const DetailedData& card);
    void OnTapped(const std::string& voice);

    int shown = 0; // by the order of the sheets
    Ref<CharDetailsAnimation> illustration;
};

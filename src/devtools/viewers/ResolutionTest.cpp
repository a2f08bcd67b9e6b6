#include "devtools/viewers/ResolutionTest.hpp"

#include "engine/Application.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/format/Format.hpp"
#include "shell/chrome/GeneralRoot.hpp"

void ResolutionTest::SetUpScene() {
    DeveloperScreen::SetUpScene();
    resolutionBefore = GeneralRoot::Instance()->Picture()->graphicResolution;
    Application::Current().GetRenderer().textureReduction = 0;
    ShowChoice();
}

void ResolutionTest::ShowChoice() const {
    text1->SetText(GRAPHIC_RESOLUTION_NAMES.at(std::size_t(resolutionIndex)));
    text2->SetText(Format("Quarity:{0}", {std::int64_t(Application::Current().GetRenderer().textureReduction)}));
}

void ResolutionTest::ResChange() {
    resolutionIndex = (resolutionIndex + 1) % int(GRAPHIC_RESOLUTION_NAMES.size());
    GeneralRoot::Instance()->Picture()->SetGraphicMode(GraphicResolution(resolutionIndex), true);
    ShowChoice();
}

void ResolutionTest::QuarityChange() {
    constexpr int LEVELS = 3;
    int& reduction = Application::Current().GetRenderer().textureReduction;
    reduction = (reduction + 1) % LEVELS;
    ShowChoice();
}

void ResolutionTest::Dispose() {
    GeneralRoot::Instance()->Picture()->SetGraphicMode(resolutionBefore, true);
    Application::Current().GetRenderer().textureReduction = 0;
    DeveloperScreen::Dispose();
}

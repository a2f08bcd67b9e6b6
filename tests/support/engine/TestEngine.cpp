#include "support/engine/TestEngine.hpp"

#include <cmath>

namespace {

constexpr int FRAMES_A_SECOND = 60;

}

TestEngine::TestEngine(TypeTable types, Content content)
    : outerSink(SetLogSink([this](const std::string& line) { log.push_back(line); })),
      application(std::move(types), std::move(content)) {}

TestEngine::~TestEngine() {
    SetLogSink(outerSink);
}

void TestEngine::Run(int frames) {
    for (int frame = 0; frame < frames; frame++)
        application.Step(1.0 / FRAMES_A_SECOND);
}

void TestEngine::RunSeconds(double seconds) {
    Run(static_cast<int>(std::ceil(seconds * FRAMES_A_SECOND)));
}

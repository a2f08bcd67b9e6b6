// How long the way from the touch on the title to the home screen takes, with all data on the device, and which frames
// are slow. Aims: 3 s, and no frame above 33 ms. A frame counts by the time that it keeps the processor, so that others
// on the machine don't matter; drawing has figures of its own.

#include "engine/files/FileQueue.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/startup/Title.hpp"
#include "support/client/PlayedDevice.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <ctime>
#include <iostream>
#include <thread>

namespace {

using Clock = std::chrono::steady_clock;

double Seconds(Clock::duration time) {
    return std::chrono::duration<double>(time).count();
}

double ProcessorSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

bool IsHome() {
    const Ref<SceneBase> top = CurrentScene();
    return top && top->SceneTag() == Home::TAG && top->IsUsable();
}

/// As in a window: 60 frames a second, or as many as there can be.
void Measure(PlayedDevice& device) {
    constexpr auto FRAME = std::chrono::microseconds(16'667);
    constexpr double SLOW = 0.033;
    device.game.GetApplication().GetFiles().worksAtOnce = false;
    const Clock::time_point begin = Clock::now();
    Clock::time_point last = begin;
    std::string scene;
    double busy = 0, slowest = 0;
    device.Touch();
    while (!IsHome()) {
        std::this_thread::sleep_until(last + FRAME);
        const Clock::time_point now = Clock::now();
        const double before = ProcessorSeconds();
        device.game.GetApplication().Step(Seconds(now - std::exchange(last, now)));
        const double taken = ProcessorSeconds() - before;
        busy += taken;
        slowest = std::max(slowest, taken);
        const std::string tag = CurrentSceneTag();
        if (tag != scene)
            std::cout << Seconds(now - begin) << " s: " << tag << "\n";
        if (taken > SLOW)
            std::cout << Seconds(now - begin) << " s: a frame of " << taken * 1000 << " ms\n";
        scene = tag;
    }
    std::cout << "at home after " << Seconds(Clock::now() - begin) << " s; all frames took " << busy
              << " s, the slowest " << slowest * 1000 << " ms\n";
}

}

int main() {
    AllServers servers;
    const TemporaryFolder folder;
    for (int start = 0; start < 3; start++) {
        PlayedDevice device(servers, folder.Path());
        if (start == 0)
            device.SignIn(servers, 7);
        device.Begin();
        if (!device.PlayTo(start == 0 ? Home::TAG : Title::TAG))
            return 1;
        device.game.RunSeconds(2); // until the title has settled
        if (start > 0)
            Measure(device);
    }
}

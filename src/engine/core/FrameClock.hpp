#pragma once

/// The times of the frame. Game time stands still when its scale is 0, unscaled time does not.
class FrameClock {
public:
    float timeScale = 1;

    float DeltaTime() const { return static_cast<float>(deltaTime); }
    double Time() const { return time; }
    float UnscaledDeltaTime() const { return static_cast<float>(unscaledDeltaTime); }
    double UnscaledTime() const { return unscaledTime; }
    int Frame() const { return frame; }

    void Advance(double seconds) {
        frame++;
        unscaledDeltaTime = seconds;
        unscaledTime += seconds;
        deltaTime = seconds * timeScale;
        time += deltaTime;
    }

private:
    double deltaTime = 0;
    double time = 0;
    double unscaledDeltaTime = 0;
    double unscaledTime = 0;
    int frame = 0;
};

#include "engine/sound/Hall.hpp"

#include <numeric>

Hall::Hall(float share) : share(share) {
    // Primes, so that no two walls answer together.
    constexpr std::array<std::size_t, 8> DISTANCES{1123, 1327, 1559, 1777, 1993, 2203, 2459, 2711};
    for (std::size_t i = 0; i < walls.size(); i++)
        walls[i].line.resize(DISTANCES[i]);
}

void Hall::Add(std::span<StereoSample> samples) {
    constexpr float KEPT = 0.8f, DULLNESS = 0.45f, INAUDIBLE = 1e-9f;
    std::array<float, 8> heard;
    for (StereoSample& sample : samples) {
        for (std::size_t i = 0; i < walls.size(); i++)
            heard[i] = walls[i].line[walls[i].place];
        // Each wall gets back what the others heard, so that the echoes grow denser instead of repeating.
        const float shared = std::accumulate(heard.begin(), heard.end(), INAUDIBLE) / (heard.size() / 2.0f);
        for (std::size_t i = 0; i < walls.size(); i++) {
            Wall& wall = walls[i];
            const float played = share * (i % 2 == 0 ? sample.left : sample.right);
            wall.dulled += (1 - DULLNESS) * (played + KEPT * (heard[i] - shared) - wall.dulled);
            wall.line[wall.place] = wall.dulled;
            wall.place = wall.place + 1 == wall.line.size() ? 0 : wall.place + 1;
        }
        sample.left += heard[0] - heard[2] + heard[4] - heard[6];
        sample.right += heard[1] - heard[3] + heard[5] - heard[7];
    }
}

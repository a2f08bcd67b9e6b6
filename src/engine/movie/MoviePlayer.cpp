#include "engine/movie/MoviePlayer.hpp"

void MoviePlayer::Play() {
    isStarted = true;
    Pause(false);
    animator->Play("film");
}

void MoviePlayer::Stop() {
    isStarted = false;
    Pause(true);
}

MoviePlayer::Status MoviePlayer::GetStatus() const {
    return !isStarted ? Status::Stop : animator->NormalizedTime() < 1 ? Status::Playing : Status::PlayEnd;
}

std::int64_t MoviePlayer::GetTime() const {
    constexpr double MICROSECONDS = 1'000'000;
    return std::int64_t(double(animator->NormalizedTime()) * double(length) * MICROSECONDS);
}

#pragma once

#include "engine/movie/MoviePlayer.hpp"

class MoviePlayerWrapper {
public:
    /// Without a player or a path, everything stays as it is.
    static void SetMoviePath(const Ref<MoviePlayer>& moviePlayer, const std::string& filePath) {
        if (moviePlayer && !filePath.empty())
            moviePlayer->moviePath = filePath;
    }
};

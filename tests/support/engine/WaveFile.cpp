#include "support/engine/WaveFile.hpp"

namespace {

void Append(std::string& file, std::uint32_t value, int bytes) {
    for (int i = 0; i < bytes; i++)
        file += static_cast<char>(value >> (8 * i));
}

}

std::string WaveFileOfSteps(const std::vector<float>& values, int length, int rate) {
    const auto size = static_cast<std::uint32_t>(values.size()) * static_cast<std::uint32_t>(length) * 2;
    std::string file = "RIFF";
    Append(file, 36 + size, 4);
    file += "WAVEfmt ";
    Append(file, 16, 4);
    Append(file, 1, 2); // plain samples
    Append(file, 1, 2); // one channel
    Append(file, static_cast<std::uint32_t>(rate), 4);
    Append(file, static_cast<std::uint32_t>(rate) * 2, 4);
    Append(file, 2, 2);
    Append(file, 16, 2);
    file += "data";
    Append(file, size, 4);
    for (const float value : values)
        for (int i = 0; i < length; i++)
            Append(file, static_cast<std::uint32_t>(static_cast<std::int32_t>(value * 32768)), 2);
    return file;
}

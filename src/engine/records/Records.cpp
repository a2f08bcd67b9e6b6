#include "engine/records/Records.hpp"

#include "engine/text/ParseNumber.hpp"

double JsonWriter::Exact(float value) {
    std::array<char, 32> digits{};
    const auto written = std::to_chars(digits.data(), digits.data() + digits.size(), value);
    double exact = value;
    ReadNumber(digits.data(), written.ptr, exact);
    return exact;
}

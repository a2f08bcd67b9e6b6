#include "engine/math/Exact.hpp"

#include "engine/math/Twofold.hpp"
#include "engine/text/ParseNumber.hpp"

#include <array>
#include <charconv>
#include <cstdint>

// The classic way for each function: bring the argument into a small range where a short series is as good as the type,
// and undo that on the result.

namespace {

constexpr Twofold LN2{0x1.62e42fefa39efp-1, 0x1.abc9e3b39803fp-56};

constexpr std::array<Twofold, 30> ONE_BY = [] {
    std::array<Twofold, 30> inverses;
    for (std::size_t i = 1; i < inverses.size(); i++)
        inverses[i] = Twofold(1) / static_cast<double>(i);
    return inverses;
}();

/// Highest power first.
template <std::size_t SIZE>
double Polynomial(double x, const std::array<double, SIZE>& coefficients) {
    double sum = 0;
    for (const double coefficient : coefficients)
        sum = sum * x + coefficient;
    return sum;
}

/// Of a positive number.
Twofold LogOf(double value) {
    constexpr std::size_t TERMS = 15; // the next ones are below the last bit
    constexpr double HALF_ROOT = 0.70710678118654752440;
    int exponent = 0;
    double mantissa = std::frexp(value, &exponent);
    if (mantissa < HALF_ROOT) {
        mantissa *= 2;
        exponent--;
    }
    // ln m = 2 (s + s³/3 + s⁵/5 + …) with s = (m - 1) / (m + 1)
    const Twofold s = Twofold::Sum(mantissa, -1) / Twofold::Sum(mantissa, 1);
    const Twofold square = s * s;
    Twofold series;
    for (std::size_t i = TERMS; i-- > 0;)
        series = series * square + ONE_BY[2 * i + 1];
    return Twofold(exponent) * LN2 + Twofold(2) * s * series;
}

double ExpOf(Twofold value) {
    constexpr double LARGEST = 710, SMALLEST = -746; // beyond them the result is infinite or 0
    constexpr std::size_t TERMS = 17;
    if (value.high > LARGEST)
        return std::numeric_limits<double>::infinity();
    if (value.high < SMALLEST)
        return 0;
    const double doublings = std::floor(value.high / LN2.high + 0.5);
    const Twofold rest = value + Twofold(-doublings) * LN2;
    Twofold series = 1;
    for (std::size_t i = TERMS; i > 0; i--)
        series = Twofold(1) + rest * series * ONE_BY[i];
    return std::ldexp(series.high, static_cast<int>(doublings));
}

double PowOfPositive(double base, double exponent) {
    constexpr double ENDLESS = 0x1p64; // with it every base but 1 ends at 0 or infinity
    if (base == 1)
        return 1;
    if (base == 0 || std::isinf(base) || std::abs(exponent) >= ENDLESS)
        return (base > 1) == (exponent > 0) ? std::numeric_limits<double>::infinity() : 0;
    return ExpOf(Twofold(exponent) * LogOf(base));
}

}

double Exact::Atan(double value) {
    constexpr std::array COEFFICIENTS{
        1.62858201153657823623e-02,  -3.65315727442169155270e-02, 4.97687799461593236017e-02,
        -5.83357013379057348645e-02, 6.66107313738753120669e-02,  -7.69187620504482999495e-02,
        9.09088713343650656196e-02,  -1.11111104054623557880e-01, 1.42857142725034663711e-01,
        -1.99999999998764832476e-01, 3.33333333333329318027e-01};
    // The angles whose tangents are 0, 1/2, 1, 3/2 and infinity: the argument is turned back by the nearest one.
    struct Anchor {
        double angleHigh, angleLow;
    };
    constexpr std::array ANCHORS{Anchor{0, 0}, Anchor{4.63647609000806093515e-01, 2.26987774529616870924e-17},
                                 Anchor{7.85398163397448278999e-01, 3.06161699786838301793e-17},
                                 Anchor{9.82793723247329054082e-01, 1.39033110312309984516e-17},
                                 Anchor{1.57079632679489655800e+00, 6.12323399573676603587e-17}};
    if (std::isnan(value))
        return value;
    const double x = std::abs(value);
    double turned = x;
    std::size_t anchor = 0;
    if (x >= 2.4375) {
        anchor = 4;
        turned = -1 / x;
    } else if (x >= 1.1875) {
        anchor = 3;
        turned = (x - 1.5) / (1 + 1.5 * x);
    } else if (x >= 0.6875) {
        anchor = 2;
        turned = (x - 1) / (x + 1);
    } else if (x >= 0.4375) {
        anchor = 1;
        turned = (2 * x - 1) / (2 + x);
    }
    const double square = turned * turned;
    const double correction = turned * square * Polynomial(square, COEFFICIENTS);
    const double angle = ANCHORS[anchor].angleHigh - ((correction - ANCHORS[anchor].angleLow) - turned);
    return std::copysign(angle, value);
}

double Exact::Log(double value) {
    if (value < 0 || std::isnan(value))
        return std::numeric_limits<double>::quiet_NaN();
    if (value == 0)
        return -std::numeric_limits<double>::infinity();
    return std::isinf(value) ? value : LogOf(value).high;
}

double Exact::Pow(double base, double exponent) {
    if (base == 1 || exponent == 0)
        return 1;
    if (std::isnan(base) || std::isnan(exponent))
        return std::numeric_limits<double>::quiet_NaN();
    const bool isWhole = exponent == std::floor(exponent);
    if (base < 0 && !isWhole && std::isfinite(base))
        return std::numeric_limits<double>::quiet_NaN();
    const bool isOdd = isWhole && std::abs(std::fmod(exponent, 2)) == 1;
    const double size = PowOfPositive(std::abs(base), exponent);
    return std::signbit(base) && isOdd ? -size : size;
}

double Exact::RoundToDigits(double value, int digits) {
    std::array<char, 40> text;
    const auto written =
        std::to_chars(text.data(), text.data() + text.size(), value, std::chars_format::scientific, digits - 1);
    double rounded = value;
    ReadNumber(text.data(), written.ptr, rounded);
    return rounded;
}

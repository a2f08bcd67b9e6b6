#include "engine/math/Exact.hpp"

#include <array>
#include <bit>
#include <cstdint>

// The classic way for each function: bring the argument into a small range where a polynomial is as good as the type,
// and undo that on the result. Constants that stand in two parts carry bits that one double can't hold.

namespace {

constexpr double LN2_HIGH = 6.93147180369123816490e-01, LN2_LOW = 1.90821492927058770002e-10;
constexpr double HALF_PI = 1.57079632679489661923;

/// Highest power first.
template <std::size_t SIZE>
double Polynomial(double x, const std::array<double, SIZE>& coefficients) {
    double sum = 0;
    for (const double coefficient : coefficients)
        sum = sum * x + coefficient;
    return sum;
}

double SinNearZero(double x) {
    constexpr std::array COEFFICIENTS{1.58969099521155010221e-10, -2.50507602534068634195e-08,
                                      2.75573137070700676789e-06, -1.98412698298579493134e-04,
                                      8.33333333332248946124e-03, -1.66666666666666324348e-01};
    const double square = x * x;
    return x + x * square * Polynomial(square, COEFFICIENTS);
}

double CosNearZero(double x) {
    constexpr std::array COEFFICIENTS{-1.13596475577881948265e-11, 2.08757232129817482790e-09,
                                      -2.75573143513906633035e-07, 2.48015872894767294178e-05,
                                      -1.38888888888741095749e-03, 4.16666666666666019037e-02};
    const double square = x * x;
    return 1 - (0.5 * square - square * square * Polynomial(square, COEFFICIENTS));
}

/// The sine of an angle that is some quarter turns ahead.
double SinAhead(double radians, std::int64_t quarters) {
    constexpr double HIGH = 1.57079632673412561417, MIDDLE = 6.07710050630396597660e-11,
                     LOW = 2.02226624879595063154e-21;
    if (!std::isfinite(radians))
        return std::numeric_limits<double>::quiet_NaN();
    const double turns = std::floor(radians / HALF_PI + 0.5);
    const double rest = ((radians - turns * HIGH) - turns * MIDDLE) - turns * LOW;
    const std::int64_t quarter = (Exact::TruncateTo<std::int64_t>(turns) + quarters) & 3;
    const double value = quarter % 2 == 0 ? SinNearZero(rest) : CosNearZero(rest);
    return quarter >= 2 ? -value : value;
}

}

double Exact::Sin(double radians) {
    return SinAhead(radians, 0);
}

double Exact::Cos(double radians) {
    return SinAhead(radians, 1);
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
    return value < 0 ? -angle : angle;
}

double Exact::Atan2(double y, double x) {
    if (std::isnan(x) || std::isnan(y))
        return std::numeric_limits<double>::quiet_NaN();
    if (x == 0 && y == 0)
        return 0;
    const double angle = x == 0 ? HALF_PI : Atan(std::abs(y / x));
    const double upper = x < 0 ? 2 * HALF_PI - angle : angle;
    return y < 0 ? -upper : upper;
}

double Exact::Log(double value) {
    constexpr std::array COEFFICIENTS{1.479819860511658591e-01, 1.531383769920937332e-01, 1.818357216161805012e-01,
                                      2.222219843214978396e-01, 2.857142874366239149e-01, 3.999999999940941908e-01,
                                      6.666666666666735130e-01};
    if (value < 0 || std::isnan(value))
        return std::numeric_limits<double>::quiet_NaN();
    if (value == 0)
        return -std::numeric_limits<double>::infinity();
    if (std::isinf(value))
        return value;
    int exponent = 0;
    double mantissa = std::frexp(value, &exponent) * 2; // 1 to 2
    exponent--;
    if (mantissa > 1.41421356237309504880) {
        mantissa /= 2;
        exponent++;
    }
    const double f = mantissa - 1;
    const double s = f / (2 + f);
    const double square = s * s;
    const double series = square * Polynomial(square, COEFFICIENTS);
    const double half = 0.5 * f * f;
    return exponent * LN2_HIGH - ((half - (s * (half + series) + exponent * LN2_LOW)) - f);
}

double Exact::Exp(double value) {
    constexpr std::array COEFFICIENTS{4.13813679705723846039e-08, -1.65339022054652515390e-06,
                                      6.61375632143793436117e-05, -2.77777777770155933842e-03,
                                      1.66666666666666019037e-01};
    constexpr double LARGEST = 709.782712893383973096, SMALLEST = -745.13321910194110842;
    if (std::isnan(value))
        return value;
    if (value > LARGEST)
        return std::numeric_limits<double>::infinity();
    if (value < SMALLEST)
        return 0;
    const double doublings = std::floor(value / (LN2_HIGH + LN2_LOW) + 0.5);
    const double high = value - doublings * LN2_HIGH, low = doublings * LN2_LOW;
    const double rest = high - low;
    const double square = rest * rest;
    const double c = rest - square * Polynomial(square, COEFFICIENTS);
    const double power = 1 - ((low - (rest * c) / (2 - c)) - high);
    return std::ldexp(power, static_cast<int>(doublings));
}

double Exact::Pow(double base, double exponent) {
    constexpr double MOST_FACTORS = 1024;
    const bool isWhole = exponent == std::floor(exponent);
    if (isWhole && std::abs(exponent) <= MOST_FACTORS) {
        double result = 1, power = base;
        for (auto left = static_cast<unsigned>(std::abs(exponent)); left > 0; left /= 2) {
            if (left % 2 == 1)
                result *= power;
            power *= power;
        }
        return exponent < 0 ? 1 / result : result;
    }
    if (base == 0)
        return exponent > 0 ? 0 : std::numeric_limits<double>::infinity();
    return Exp(exponent * Log(base));
}

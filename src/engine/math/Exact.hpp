#pragma once

#include <cmath>
#include <concepts>
#include <limits>

/// Functions that give the same bits on every processor, as two clients that compute one battle need them. They are
/// made of plain double operations only; the C library's own differ between machines.
namespace Exact {

double Atan(double value);
double Log(double value);
/// A power that a double can hold is exact: 10 to the 2nd is 100.
double Pow(double base, double exponent);
/// To that many significant digits, half to even: 7 turn the single 1.2 into the double 1.2.
double RoundToDigits(double value, int digits);

/// Cuts the fraction off. What does not fit becomes the nearest value that does, and no number becomes 0.
template <std::integral T>
T TruncateTo(double value) {
    constexpr double BOUND = static_cast<double>(std::numeric_limits<T>::max() / 2 + 1) * 2; // max + 1, exactly
    if (std::isnan(value))
        return 0;
    if (value >= BOUND)
        return std::numeric_limits<T>::max();
    if (value < static_cast<double>(std::numeric_limits<T>::min()))
        return std::numeric_limits<T>::min();
    return static_cast<T>(value);
}

}

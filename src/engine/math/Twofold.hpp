#pragma once

#include <cmath>

/// A number in two doubles, of which the second holds what the first can't: some 106 bits. The ways that carry what a
/// step rounds off need each step rounded on its own, without fused operations.
struct Twofold {
    double high = 0, low = 0;

    constexpr Twofold() = default;
    constexpr Twofold(double high, double low = 0) : high(high), low(low) {}

    /// Of two doubles, exactly.
    static constexpr Twofold Sum(double a, double b) {
        const double sum = a + b, partOfB = sum - a;
        return {sum, (a - (sum - partOfB)) + (b - partOfB)};
    }
    static constexpr Twofold Product(double a, double b) {
        const auto [aHigh, aLow] = Halves(a);
        const auto [bHigh, bLow] = Halves(b);
        const double product = a * b;
        return {product, ((aHigh * bHigh - product) + aHigh * bLow + aLow * bHigh) + aLow * bLow};
    }

    friend constexpr Twofold operator+(Twofold a, Twofold b) {
        const Twofold sum = Sum(a.high, b.high);
        return Sum(sum.high, sum.low + (a.low + b.low));
    }
    friend constexpr Twofold operator*(Twofold a, Twofold b) {
        const Twofold product = Product(a.high, b.high);
        return Sum(product.high, product.low + (a.high * b.low + a.low * b.high));
    }
    friend constexpr Twofold operator/(Twofold a, Twofold b) {
        const double quotient = a.high / b.high;
        const Twofold rest = a + Twofold(-quotient) * b;
        return Sum(quotient, rest.high / b.high);
    }

private:
    /// Two numbers of half the bits each, whose products are exact.
    static constexpr Twofold Halves(double value) {
        const double shifted = value * 0x8000001p0;
        const double high = shifted - (shifted - value);
        return {high, value - high};
    }
};

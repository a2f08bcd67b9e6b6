#include "engine/text/ParseNumber.hpp"

#include <algorithm>
#include <cerrno>
#include <clocale>
#include <cstdlib>

namespace {

template <class T>
std::from_chars_result Read(const char* begin, const char* end, T& number, T (*read)(const char*, char**, locale_t)) {
    static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);
    // The function knows more forms of numbers than we do, and wants a zero at the end.
    const auto isPart = [](char letter) {
        return std::string_view("0123456789.-+eE").find(letter) != std::string::npos;
    };
    const std::string text(begin, std::find_if_not(begin, end, isPart));
    if (text.starts_with('+'))
        return {begin, std::errc::invalid_argument};
    char* last = nullptr;
    errno = 0;
    const T found = read(text.c_str(), &last, plain);
    if (last == text.c_str())
        return {begin, std::errc::invalid_argument};
    const char* const rest = begin + (last - text.c_str());
    if (errno == ERANGE)
        return {rest, std::errc::result_out_of_range};
    number = found;
    return {rest, std::errc()};
}

}

std::from_chars_result ReadNumber(const char* begin, const char* end, float& number) {
    return Read(begin, end, number, &strtof_l);
}

std::from_chars_result ReadNumber(const char* begin, const char* end, double& number) {
    return Read(begin, end, number, &strtod_l);
}

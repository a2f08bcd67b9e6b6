#include "shell/platform/QvHVRSystem.hpp"

#include "data/TimeFunction.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/format/DateTime.hpp"
#include "engine/format/Format.hpp"
#include "engine/math/FreeRandom.hpp"
#include "engine/records/Cipher.hpp"

namespace {

std::string Reversed(const std::string& text) {
    return {text.rbegin(), text.rend()};
}

}

std::string QvHVRSystem::GetFaqURL(const std::string& url, const std::string& userId, const Support& support) {
    constexpr std::size_t KEY_SIZE = 32, VECTOR_SIZE = 16;
    constexpr int ROUNDS = 1000;
    const DateTime now =
        TimeFunction::LocalDateTime(TimeFunction::FromUnixTime(Application::Current().GetDevice().clock.now()));
    const std::string request = Format("{0:D4}", {std::int64_t(FreeRandom::Next(0, 10'000))});
    // The page can make the phrase again from the rest of the address
    const std::string phrase =
        Reversed(now.ToString("mmHH")) + request + Reversed(now.ToString("MMyyyydd")) + support.appKey;
    const std::string vector = RandomBytes(VECTOR_SIZE);
    const std::string hidden = Encipher(ToBase64(userId), DeriveBytes(phrase, support.salt, ROUNDS, KEY_SIZE), vector);
    return Format("{0}?link={1}&user_id={2}&dt={3}&tm={4}&rid={5}",
                  {url, support.link, support.salt + ToHex(vector) + ToHex(ToBase64(hidden)), now.ToString("yyyyMMdd"),
                   now.ToString("HHmm"), request});
}

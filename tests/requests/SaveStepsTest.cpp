#include "requests/SaveSteps.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/api/AgentMessages.hpp"
#include "support/client/SmallGame.hpp"

#include <gtest/gtest.h>

#include <random>

namespace {

using namespace Quillet::Runtime;

/// Messages of any class, with whatever stands in random bytes.
class RandomMessages {
public:
    explicit RandomMessages(unsigned seed) : random(seed) {}

    /// `read` takes a reader, and throws when it doesn't like the bytes.
    template <class Read>
    AnyMessage Next(const Read& read) {
        for (;;)
            try {
                ByteStringReader reader{ByteString(Some())};
                return read(reader);
            } catch (const std::out_of_range&) {
            }
    }

private:
    /// Most are the length of a short text or list, where one is read.
    Bytes Some() {
        Bytes bytes(4000);
        for (std::uint8_t& byte : bytes)
            if (const unsigned kind = random() % 8; kind < 5)
                byte = std::uint8_t(0x80 | random() % 4);
            else if (kind == 5)
                byte = std::uint8_t(random() % 32);
        return bytes;
    }

    std::mt19937 random;
};

TEST(SaveSteps, TakeWhateverTheServerNames) {
    SmallGame game;
    game.GoTo("Home");
    for (unsigned seed = 0; seed < 20; seed++) {
        RandomMessages messages(seed);
        for (const auto& [id, command] : Zephyk::Api::AgentMessages().Commands()) {
            if (!command.readRequest || !command.readResponse)
                continue;
            const AnyMessage request = messages.Next(command.readRequest);
            const AnyMessage reply =
                messages.Next([&](ByteStringReader& reader) { return command.readResponse(0, 0, reader); });
            EXPECT_NO_THROW(SaveSteps::All().Run(Player(), request, reply))
                << "seed " << seed << ": " << reply.ToLogText();
        }
        game.GetApplication().Step(1.0 / 60);
    }
}

}

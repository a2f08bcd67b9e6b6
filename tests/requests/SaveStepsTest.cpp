#include "requests/SaveSteps.hpp"

#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/api/AgentMessages.hpp"
#include "protocol/api/AllMessages.hpp"
#include "protocol/api/ItemCategory.hpp"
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

/// Replies tell what is left of a price, and what there is with a reward, whatever kind of thing it is.
TEST(SaveSteps, BookEachThingWhereItLives) {
    using namespace Zephyk::Api;
    using enum master::ItemCategory::Type;
    SmallGame game;
    const auto run = [](const AnyMessage& reply) { SaveSteps::All().Run(Player(), reply, reply); };
    for (const std::int16_t type :
         {STONE, ZENY, VZ_Point, SHARD, EXCHANGE, GASHA_TICKET, GENERIC_MATERIAL, EVENT_POINT}) {
        const auto paid = [type](std::int32_t left) { return UserItemWT{std::uint8_t(type), 1, left}; };
        const auto gained = [type](std::int32_t now) {
            return RewardResult{.item = {type, 1, 5}, .itemInsList = {{0, type, 1, now, 5, 5}}};
        };
        ItemParameter::UpdateItem(type, 1, 100);
        const auto expect = [type](std::int64_t count, const char* after) {
            EXPECT_EQ(ItemParameter::GetItemNum(type, 1), count) << after << " of " << type;
        };
        run(ExecuteGashaResponse{.gashaRewardList = {gained(95)},
                                 .consumeItem = {.itemType = type, .itemId = 1, .itemNum = 90}});
        expect(95, "a draw");
        run(CreateEquipmentResponse{.currentZeny = 80, .items = {paid(80)}});
        expect(80, "a new piece");
        run(DisassembleEquipmentResponse{.items = {gained(85)}});
        expect(85, "the parts of a piece");
        run(UpgradeSkillLevelResponse{.items = {paid(70)}});
        expect(70, "a skill");
        run(TradeItemResponse{.tradedItemType = type, .tradedItemId = 1, .afterItemNum = 60});
        expect(60, "a trade");
    }
}

}

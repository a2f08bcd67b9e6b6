#include "engine/assets/DataAsset.hpp"
#include "engine/assets/AssetSource.hpp"
#include "engine/ui/Sprite.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

class Step : public DataAsset {
public:
    virtual int Run() const { return 0; }
};

class Doubling : public Step {
public:
    int value = 0;
    FIELDS(value)

    int Run() const override { return value * 2; }
};

class Film : public DataAsset {
public:
    std::vector<Asset<Step>> steps;
    Asset<Sprite> poster;
    Asset<Film> next;
    FIELDS(steps, poster, next)
};

class DataAssetTest : public testing::Test {
protected:
    static TypeTable Types() {
        TypeTable types;
        types.AddData<Doubling, Film>();
        return types;
    }
    static Content Files() {
        Content content;
        content.Add("data/steps/two.json", R"({"class": "Doubling", "value": 2})");
        content.Add("data/film.json",
                    R"({"class": "Film", "steps": ["steps/two", null, "film"], "poster": "red", "next": "sequel"})");
        content.Add("data/sequel.json", R"({"class": "Film", "next": "film", "steps": ["steps/nothing"]})");
        content.Add("sprites/red.json", R"({"size": [30, 40]})");
        return content;
    }
    bool IsLogged(const std::string& part) const {
        return std::ranges::any_of(engine.Log(), [&](const std::string& line) { return line.find(part) != line.npos; });
    }

    TestEngine engine{Types(), Files()};
};

TEST_F(DataAssetTest, RefersToOthersByName) {
    const auto film = Asset<Film>::Load("film");
    EXPECT_EQ(film->steps[0]->Run(), 4) << "the step is of the class that its file names";
    EXPECT_EQ(film->steps[0]->Name(), "two");
    EXPECT_FALSE(film->steps[1]);
    EXPECT_EQ(film->poster->size, (Vector2{30, 40}));
    EXPECT_THROW(Asset<Film>::Load("steps/two"), std::runtime_error);
}

TEST_F(DataAssetTest, AReferenceThatLeadsNowhereIsLoggedAndAbsent) {
    const auto film = Asset<Film>::Load("film");
    ASSERT_TRUE(film->next);
    EXPECT_FALSE(film->next->next) << "a film that follows itself";
    EXPECT_FALSE(film->steps[2]) << "a film is no step";
    for (const char* part : {"asset film can't be a part of itself", "steps/nothing"})
        EXPECT_TRUE(IsLogged(part)) << part;
}

TEST_F(DataAssetTest, GoesWithTheLastThatHoldsIt) {
    Application& application = engine.GetApplication();
    std::shared_ptr<const Step> step;
    {
        const auto film = Asset<Film>::Load("film");
        application.GetAssets()->Sweep();
        EXPECT_TRUE(film->poster) << "the film holds it";
        step = film->steps[0].Get();
    }
    application.GetAssets()->Sweep();
    EXPECT_EQ(application.GetAssets()->Sweep(), 0U);
    EXPECT_EQ(Asset<Step>::Load("steps/two").Get(), step) << "still held, so not loaded twice";
}

}

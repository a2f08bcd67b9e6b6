#pragma once

#include "shell/widgets/CommonGageController.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// How far a player is from the next rank of rated battles. It rises and falls rank by rank.
class RatingPointGageController : public CommonGageController {
public:
    Ref<TextExpansion> nextRatingPointText;
    FIELDS_OF(CommonGageController, nextRatingPointText)

    /// Whether the player rises, which takes more points for a rank than not to fall from it.
    void Setup(bool value) { isUp = value; }
    void SetupGage(std::int64_t ratingPoint);
    /// `gageUpdate` runs at each new rank. Each takes the whole time.
    void SetupGage(std::int64_t beforeRatingPoint, std::int64_t afterRatingPoint, Callback gageUpdate,
                   Callback callback);

private:
    Routine MoveProc(std::int64_t before, std::int64_t after, Callback gageUpdate, Callback callback);

    bool isUp = true;
};

#include "scenes/tutorial/TutorialTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "scenes/tutorial/OpeningMovieScene.hpp"
#include "scenes/tutorial/TutorialGuideDialog.hpp"

void AddTutorialTypes(TypeTable& types) {
    types.Add<OpeningMovieScene>("OpeningMovieScene");
    types.Add<TutorialGuideDialog>("TutorialGuideDialog");
    types.AddData<TutorialGuides>("TutorialGuides");
}

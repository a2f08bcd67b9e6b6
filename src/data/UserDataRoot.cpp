#include "data/UserDataRoot.hpp"

void LocalSaveData::Save(Callback done) const {
    Application::Current().Post([done] { done(); }); // there is nothing in the records yet that a file would keep
}

#include "engine/ui/LayoutController.hpp"

#include "engine/Application.hpp"
#include "engine/ui/Layout.hpp"

void LayoutController::OnEnable() {
    Forget();
    Application::Current().GetLayout().Add(*this);
}

void LayoutController::OnDisable() {
    Application::Current().GetLayout().Remove(*this);
}

#pragma once

/// How the canvases of the general interface lie between those of the scenes. Each is added to the order of a scene.
struct CanvasOrder {
    static constexpr int MENU_PARTS = 1;   // header, footer, title, back button
    static constexpr int MENU_PICTURE = 2; // the grey screen behind the open menu
    static constexpr int OPEN_MENU = 3;
    static constexpr int INPUT_BLOCKER = 4;
    static constexpr int BACKDROP = 5; // of the dialog that is opened over it
    static constexpr int NEXT_SCENE = 6;
    static constexpr int BACKGROUND = -1; // behind the lowest scene
};

#pragma once

/// What the player lets outside services know. Nobody is asked yet, so that both stay refused.
struct GDPRDialog {
    bool adTargeting = false, analytics = false;

    static GDPRDialog Consent() { return {}; }
};

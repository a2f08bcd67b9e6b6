#pragma once

namespace Mirror {

/// Who the player is, and the stamina.
class Common {};

/// What the last new-day check brought.
class LoginData {};

/// The announced maintenance.
class MaintenanceData {};

/// The data versions that the server asks for.
class VersionData {};

/// What the badges count.
class NotificationData {};

/// The notices, most important first.
class InformationData {};

/// The newest versions of what the shops offer.
class LatestAttentionVersionData {};

}

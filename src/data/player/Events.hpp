#pragma once

namespace Mirror {

/// What the exchange shop offers.
class ExchangeData {};

/// The standing in the current ranking event.
class RankEvent {};

/// The dialog that tells of items to be collected in a ranking event.
class RankEventItemCollect {};

}

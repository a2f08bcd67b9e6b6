#include "protocol/actors/FSM.hpp"

namespace Quillet::Runtime::Actors {

Timer::Timer(ActorPtr target, std::any message, std::chrono::milliseconds interval, bool repeat)
    : thread([=](const std::stop_token& stop) {
          std::mutex mutex;
          std::condition_variable_any stopped;
          std::unique_lock lock(mutex);
          auto next = std::chrono::steady_clock::now();
          do {
              next += interval;
              stopped.wait_until(lock, stop, next, [] { return false; });
              if (!stop.stop_requested())
                  target->Tell(target, message);
          } while (repeat && !stop.stop_requested());
      }) {}

}

/*
 * Runs a timer as a thread that sleeps until the next due time or the stop signal, which the
 * destructor gives before it joins.
 */
#include "protocol/actors/FSM.hpp"

namespace Quillet::Runtime::Actors {

Timer::Timer(ActorPtr target, std::any message, std::chrono::milliseconds interval, bool repeat)
    : thread([=, this] {
          std::unique_lock lock(mutex);
          auto next = std::chrono::steady_clock::now() + interval;
          // Due times add up from the start: at 100 ms, a tell delayed to 130 is still followed by
          // one at 200.
          for (; !stopped.wait_until(lock, next, [this] { return isStopped; }); next += interval) {
              target->Tell(target, message);
              if (!repeat)
                  return;
          }
      }) {}

Timer::~Timer() {
    {
        const std::lock_guard lock(mutex);
        isStopped = true;
    }
    stopped.notify_all();
    thread.join();
}

}

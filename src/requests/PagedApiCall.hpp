#pragma once

#include "engine/core/Routine.hpp"
#include "requests/ApiCall.hpp"

/// On the game's ClientRequest, so that it ends with the requests when the player returns to the title.
void StartWithRequests(Routine routine);

/// A list that is too long for one reply, fetched page by page. `onSucceeded` runs for each of them. When a page can't
/// be had, the handle is aborted, and what came before it stays.
template <class Request, class Reply>
struct PagedApiCall {
    ICommand operator()(OnSucceeded<Reply> onSucceeded = {}, OnFailure<Reply> onFailure = {}) const {
        return (*this)(Request(), std::move(onSucceeded), std::move(onFailure));
    }
    /// For lists that depend on more than the page.
    ICommand operator()(Request request, OnSucceeded<Reply> onSucceeded, OnFailure<Reply> onFailure = {}) const {
        const auto all = std::make_shared<Command>();
        StartWithRequests(Fetch(all, std::move(request), std::move(onSucceeded), std::move(onFailure)));
        return all;
    }

private:
    static constexpr int MOST_PAGES = 1000; // no list is that long: its server names ever more

    static Routine Fetch(std::shared_ptr<Command> all, Request request, OnSucceeded<Reply> onSucceeded,
                         OnFailure<Reply> onFailure) {
        const Finally ended([all] { all->Abort(); });
        const auto lastPage = std::make_shared<int>(1);
        for (int page = 1; page <= std::min(*lastPage, MOST_PAGES); page++) {
            const auto hasCome = std::make_shared<bool>(false);
            const auto take = [=](const Reply& reply) {
                *hasCome = true;
                if constexpr (requires { reply.lastPage; })
                    *lastPage = reply.lastPage;
                else
                    *lastPage = reply.totalPage;
                onSucceeded(reply);
            };
            request.page = decltype(request.page)(page);
            co_yield ApiCall<Request, Reply>()(request, Free(take), onFailure);
            if (!*hasCome)
                co_return;
        }
        all->End();
    }
};

#pragma once

#include "protocol/messages/growth/MissionMessages.hpp"
#include "requests/ApiCall.hpp"

/// How a battle ended. What happened in it counts for missions once the server knows the result, and is forgotten with
/// the login until then: so the pages go out ahead of the result, each time that it is sent.
template <class Request, class Reply, RequestFlags FLAGS = RequestFlags{}>
struct ResultCall : ApiCall<Request, Reply, FLAGS> {
    using ApiCall<Request, Reply, FLAGS>::operator();

    ICommand operator()(const Zephyk::Api::MissionPages& missions, Request request, OnSucceeded<Reply> onSucceeded = {},
                        OnFailure<Reply> onFailure = {}) const {
        request.missionUploadPageCnt = 0;
        const Request alone = request;
        request.missionUploadPageCnt = std::int32_t(missions.size());
        RequestPlan plan = this->Plan(std::move(request), std::move(onSucceeded), std::move(onFailure));
        plan.alone = alone;
        plan.ahead.assign(missions.begin(), missions.end());
        return StartRequest(std::move(plan));
    }
};

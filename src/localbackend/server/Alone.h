#pragma once

#include "server/Answer.h"

// Answers to those who ask for other players:
//
//     const Answer friendInvite(Calls::Friend::FriendInvite, NobodyIsThere);

namespace Orvanta::Backend {

template <class Request, class Response>
void NobodyIsThere(Account&, const Request&, Response&) {
    throw Refusal(grpc::StatusCode::NOT_FOUND, "nobody else plays here");
}

}  // namespace Orvanta::Backend

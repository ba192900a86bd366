#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "server/Account.h"

namespace Orvanta::Backend {

// What hears the messages on a stream, registered where it is written as an Answer is. Each message can be answered with
// any number of others; a Refusal ends the stream.
//
//     void GroupStream(Account& account, const GroupStreamObject& news, std::vector<GroupStreamObject>& answers) {
//         answers.push_back(news);
//     }
//     const StreamAnswer groupStream(Calls::Group::GroupStream, GroupStream);
class StreamAnswer {
public:
    template <class Request, class Response>
    StreamAnswer(StreamCall<Request, Response> call,
        void (*hear)(Account&, const Request&, std::vector<Response>& answers)) {
        Register(call.Path, [hear](Account& account, const std::string& heard) {
            std::vector<Response> answers;
            hear(account, Parsed<Request>(heard), answers);
            std::vector<std::string> texts;
            for (const Response& answer : answers) texts.push_back(answer.SerializeAsString());
            return texts;
        });
    }

    using Handler = std::function<std::vector<std::string>(Account&, const std::string& message)>;
    static const Handler* To(std::string_view path);  // none if the backend can't do this yet

private:
    static void Register(std::string_view path, Handler handler);
};

}  // namespace Orvanta::Backend

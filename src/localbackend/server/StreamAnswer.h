#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "store/Account.h"

namespace Orvanta::Backend {

// What hears the messages on a stream, registered where it is written as an Answer is. Each message can be answered with
// any number of others; a Refusal ends the stream.
//
//     void GroupStream(Account& account, const GroupStreamObject& news, std::vector<GroupStreamObject>& answers) {
//         answers.push_back(news);
//     }
//     const StreamAnswer groupStream(Calls::Group::GroupStream, GroupStream);
//
// Who waits for something needn't ask again: from the first message on, `tell` is asked 20 times a second whether there is
// news for them. The stream ends when it returns true. What others tell them comes by itself, see OpenLines.
//
// `end` is called when the stream has ended, whoever ended it.
class StreamAnswer {
public:
    template <class Request, class Response>
    StreamAnswer(StreamCall<Request, Response> call,
        void (*hear)(Account&, const Request&, std::vector<Response>& answers),
        std::type_identity_t<bool (*)(Account&, std::vector<Response>& news)> tell = nullptr,
        void (*end)(Account&) = nullptr) {
        Handler handler;
        handler.Hear = [hear](Account& account, const std::string& heard) {
            std::vector<Response> answers;
            hear(account, Parsed<Request>(heard), answers);
            return Texts(answers);
        };
        if (tell)
            handler.Tell = [tell](Account& account, bool& isOver) {
                std::vector<Response> news;
                isOver = tell(account, news);
                return Texts(news);
            };
        handler.End = end;
        Register(call.Path, std::move(handler));
    }

    struct Handler {
        std::function<std::vector<std::string>(Account&, const std::string& message)> Hear;
        std::function<std::vector<std::string>(Account&, bool& isOver)> Tell;  // none: others may have some
        void (*End)(Account&) = nullptr;
    };
    static const Handler* To(std::string_view path);  // none if the backend can't do this yet

private:
    template <class Response>
    static std::vector<std::string> Texts(const std::vector<Response>& messages) {
        std::vector<std::string> texts;
        for (const Response& message : messages) texts.push_back(message.SerializeAsString());
        return texts;
    }
    static void Register(std::string_view path, Handler handler);
};

}  // namespace Orvanta::Backend

#include "lobby/mail/MailMarks.h"

#include <map>
#include <set>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Mail.h"
#include "core/Log.h"
#include "events/EventBus.h"

namespace Orvanta {

namespace {

struct Marks {
    std::set<std::string> Read;
    std::map<std::string, MailType> Types;
};
const PerGameInstance<Marks> unsentMarks;
const StandingListener<SignOutEvent> forgetMarks([](const SignOutEvent&) { *unsentMarks = {}; });

void RemoveMarksOfDeletedLetters() {
    const std::vector<Mail>& letters = UserDataManager::Instance().UserData.Mailbox;
    const auto isDeleted = [&letters](const std::string& id) {
        return std::ranges::find(letters, id, &Mail::MailId) == letters.end();
    };
    std::erase_if(unsentMarks->Read, isDeleted);
    std::erase_if(unsentMarks->Types, [&isDeleted](const auto& mark) { return isDeleted(mark.first); });
}

Task<> SendRead() {
    const std::set<std::string> sentIds = unsentMarks->Read;
    if (sentIds.empty()) co_return;
    Frontend::ReadMailRequest request;
    request.mutable_mailids()->Assign(sentIds.begin(), sentIds.end());
    const auto call = FrontendServiceClient::Instance().Call(Calls::Mail::ReadMail, request);
    co_await call;
    // Removes only the marks that were sent, because the player may have set others during the call.
    std::erase_if(unsentMarks->Read, [&sentIds](const std::string& id) { return sentIds.contains(id); });
}

Task<> SendTypes() {
    const std::map<std::string, MailType> sentTypes = unsentMarks->Types;
    if (sentTypes.empty()) co_return;
    Frontend::ChangeMailTypeRequest request;
    for (const auto& [mailId, type] : sentTypes) {
        if (type == MailType::Important)
            request.add_importantmailids(mailId);
        else
            request.add_normalmailids(mailId);
    }
    const auto call = FrontendServiceClient::Instance().Call(Calls::Mail::ChangeMailType, request);
    co_await call;
    // Removes the marks that were sent. A mark that the player has changed again during the call stays,
    // because the new type hasn't been sent yet.
    std::erase_if(unsentMarks->Types, [&sentTypes](const auto& mark) {
        const auto& [mailId, type] = mark;
        const auto sentType = sentTypes.find(mailId);
        const bool wasSent = sentType != sentTypes.end() && sentType->second == type;
        return wasSent;
    });
}

}  // namespace

void MailMarks::SetRead(const std::string& mailId) {
    unsentMarks->Read.insert(mailId);
}

void MailMarks::SetType(const std::string& mailId, MailType type) {
    unsentMarks->Types[mailId] = type;
}

std::vector<Mail> MailMarks::WithUnsentMarks(std::vector<Mail> letters) {
    for (Mail& letter : letters) {
        letter.Read |= unsentMarks->Read.contains(letter.MailId);
        const auto type = unsentMarks->Types.find(letter.MailId);
        if (type != unsentMarks->Types.end()) letter.Type = type->second;
    }
    return letters;
}

Task<> MailMarks::Send() {
    RemoveMarksOfDeletedLetters();
    try {
        const Task<> read = SendRead();
        co_await read;
        const Task<> types = SendTypes();
        co_await types;
    } catch (const RpcError&) {
        LogCurrentException("Can't send the marks of letters");
    }
}

}  // namespace Orvanta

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
    std::set<std::string> ReadIds;                    // the ids of letters that are marked as read
    std::map<std::string, MailType> ImportanceMarks;  // by the ids of letters: marked as important or normal
};
PerGameInstance<Marks> unsentMarks;
const PermanentListener<SignOutEvent> forgetMarks([](const SignOutEvent&) { *unsentMarks = {}; });

void RemoveMarksOfDeletedLetters() {
    const std::vector<Mail>& letters = UserDataManager::Instance().UserData.Mailbox;
    const auto isDeleted = [&letters](const std::string& id) {
        return std::ranges::find(letters, id, &Mail::MailId) == letters.end();
    };
    std::erase_if(unsentMarks->ReadIds, isDeleted);
    std::erase_if(
        unsentMarks->ImportanceMarks, [&isDeleted](const auto& mark) { return isDeleted(mark.first); });
}

Task<> SendReadMarks() {
    const std::set<std::string> sentIds = unsentMarks->ReadIds;
    if (sentIds.empty()) co_return;
    Frontend::ReadMailRequest request;
    request.mutable_mailids()->Assign(sentIds.begin(), sentIds.end());
    const auto call = FrontendServiceClient::Instance().Call(Calls::Mail::ReadMail, request);
    co_await call;
    // Removes only the marks that were sent, because the player may have set others during the call.
    std::erase_if(unsentMarks->ReadIds, [&sentIds](const std::string& id) { return sentIds.contains(id); });
}

Task<> SendImportanceMarks() {
    const std::map<std::string, MailType> sentMarks = unsentMarks->ImportanceMarks;
    if (sentMarks.empty()) co_return;
    Frontend::ChangeMailTypeRequest request;
    for (const auto& [mailId, importance] : sentMarks) {
        if (importance == MailType::Important)
            request.add_importantmailids(mailId);
        else
            request.add_normalmailids(mailId);
    }
    const auto call = FrontendServiceClient::Instance().Call(Calls::Mail::ChangeMailType, request);
    co_await call;
    // Removes the marks that were sent. A mark that the player has changed again during the call stays,
    // because the new mark hasn't been sent yet.
    std::erase_if(unsentMarks->ImportanceMarks, [&sentMarks](const auto& mark) {
        const auto& [mailId, importance] = mark;
        const auto sentMark = sentMarks.find(mailId);
        const bool wasSent = sentMark != sentMarks.end() && sentMark->second == importance;
        return wasSent;
    });
}

}  // namespace

void MailMarks::SetRead(const std::string& mailId) {
    unsentMarks->ReadIds.insert(mailId);
}

void MailMarks::SetImportance(const std::string& mailId, MailType importance) {
    unsentMarks->ImportanceMarks[mailId] = importance;
}

std::vector<Mail> MailMarks::WithUnsentMarks(std::vector<Mail> letters) {
    for (Mail& letter : letters) {
        letter.Read |= unsentMarks->ReadIds.contains(letter.MailId);
        const auto mark = unsentMarks->ImportanceMarks.find(letter.MailId);
        if (mark != unsentMarks->ImportanceMarks.end()) letter.Type = mark->second;
    }
    return letters;
}

Task<> MailMarks::Send() {
    RemoveMarksOfDeletedLetters();
    try {
        const Task<> readMarks = SendReadMarks();
        co_await readMarks;
        const Task<> importanceMarks = SendImportanceMarks();
        co_await importanceMarks;
    } catch (const RpcError&) {
        LogCurrentException("Can't send the marks of letters");
    }
}

}  // namespace Orvanta

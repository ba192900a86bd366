#include "signin/GoogleSignIn.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "account/AuthManager.h"
#include "account/OVServiceEndpointFactory.h"
#include "account/UserDataManager.h"
#include "core/Checksum.h"
#include "core/Guid.h"
#include "core/Json.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "signin/BrowserInterface.h"
#include "signin/SignInDonePage.h"
#include "tasks/Waits.h"
#include "web/LoopbackRedirectServer.h"
#include "web/WebRequest.h"

namespace Orvanta {

namespace {

constexpr double longestVisit = 5 * 60;  // seconds; the player may have to look for the password

// Returns a random text with 244 bits of entropy.
std::string Draw() {
    return ToText(Guid::New()) + ToText(Guid::New());
}

// The errors don't quote the response, because it may contain secrets, and errors are logged.
std::string Require(const Json& answer, const char* name) {
    std::string value = Read(answer, name, "");
    if (value.empty()) throw WebError(Format("the service gives no {0}", name));
    return value;
}
Json ReadAnswer(const WebResponse& answer) {
    return Json::parse(answer.Body, nullptr, false);
}

// Opens the sign-in page in the player's browser, and waits until it redirects back to the game. Returns the
// parameters of the page and the `code` that it has sent.
Task<WebForm> AskPlayer(std::string page, WebForm question) {
    question["state"] = Draw();
    LoopbackRedirectServer back(question.Get("state"), SignInDonePage());
    question["redirect_uri"] = back.Address();
    const CancelSource end;
    const Task<> givenUp = Browser->Visit(Format("{0}?{1}", page, question), end.Token());
    const auto isBack = [&back] { return back.PollForRedirect(); };
    const Task<> answered = Until(isBack), limit = UnscaledDelay(longestVisit);
    const Task<size_t> first = FirstOf(answered, givenUp, limit);
    const size_t ended = co_await first;
    if (ended == 1) throw Cancelled();
    if (ended == 2 || back.RedirectParameters().Get("code").empty()) throw NobodySignedIn();
    question["code"] = back.RedirectParameters().Get("code");
    co_return question;
}

// Revokes the access token that came with the ID token, because the game only needs to know who the player
// is.
Task<> Revoke(std::string address, std::string token) {
    if (address.empty() || token.empty()) co_return;
    const Task<WebResponse> asked = WebPost(address, WebForm{{"token", token}});
    try {
        co_await asked;
    } catch (const WebError&) {
        LogCurrentException("What the player has allowed the game elsewhere ends by itself within the hour");
    }
}

}  // namespace

// If the player hasn't chosen a region yet, returns whether any of the open ones has this sign-in.
bool GoogleSignIn::IsAvailable() {
    const bool isUndecided = !AuthManager::Instance().IsSignedIn() &&
                             OVServiceEndpointFactory::HomeServer().empty() &&
                             UserDataManager::Instance().GameOptionSaveData.SelectedRegion.empty();
    if (!isUndecided) return !OVServiceEndpointFactory::CurrentStageInfo().GoogleClientId.empty();
    const std::vector<std::string>& open = DataManager::GameConfig->OpenRegions;
    return std::ranges::any_of(*DataManager::StageInfo, [&open](const auto& region) {
        return !region.second.GoogleClientId.empty() &&
               std::ranges::count(open, Lower(region.first), &Lower) > 0;
    });
}

Task<std::string> GoogleSignIn::SignIn(std::string nonce) {
    const StageInfo region = OVServiceEndpointFactory::CurrentStageInfo();
    if (region.GoogleClientId.empty()) throw NotAvailable("Accounts of other services");
    const Task<WebResponse> meeting = WebGet(region.GoogleIssuer() + "/.well-known/openid-configuration");
    const Json service = ReadAnswer(co_await meeting);

    const std::string verifier = Draw();
    const WebForm question{{"client_id", region.GoogleClientId}, {"response_type", "code"},
        {"scope", "openid email"}, {"prompt", "select_account"}, {"nonce", nonce},
        {"code_challenge", Base64Url(Sha256(verifier))}, {"code_challenge_method", "S256"}};
    const Task<WebForm> visit = AskPlayer(Require(service, "authorization_endpoint"), question);
    const WebForm visited = co_await visit;

    const WebForm claim{{"grant_type", "authorization_code"}, {"code", visited.Get("code")},
        {"redirect_uri", visited.Get("redirect_uri")}, {"code_verifier", verifier},
        {"client_id", region.GoogleClientId}, {"client_secret", region.GoogleClientSecret}};
    const Task<WebResponse> claimed = WebPost(Require(service, "token_endpoint"), claim);
    const Json answer = ReadAnswer(co_await claimed);
    Revoke(Read(service, "revocation_endpoint", ""), Read(answer, "access_token", ""));
    co_return Require(answer, "id_token");
}

}  // namespace Orvanta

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

constexpr double signInTimeout = 5 * 60;  // seconds; the player may have to look for the password

// Returns a random text with 244 bits of entropy.
std::string RandomText() {
    return ToText(Guid::New()) + ToText(Guid::New());
}

// Returns a value of the response. Throws if it is missing. The error doesn't quote the response, because
// errors are logged and the response may contain secrets.
std::string Require(const Json& response, const char* name) {
    std::string value = Read(response, name, "");
    if (value.empty()) throw WebError(Format("the sign-in service's response has no {0}", name));
    return value;
}

// Returns an empty value if the response isn't valid JSON. Require then throws.
Json ParseResponse(const WebResponse& response) {
    constexpr bool throwsOnError = false;
    return Json::parse(response.Body, nullptr, throwsOnError);
}

// Opens the sign-in page in the player's browser, and waits until the page redirects the browser back to the
// game. Returns all parameters of the page, with the sign-in code from the redirect added as `code`.
Task<WebForm> OpenSignInPage(std::string page, WebForm parameters) {
    parameters["state"] = RandomText();
    LoopbackRedirectServer server(parameters.Get("state"), SignInDonePage());
    parameters["redirect_uri"] = server.Address();
    // Visit opens the page, and shows a message in the game. Its task ends when the player closes the
    // message.
    const CancelSource messageLifetime;  // closes the message when this coroutine ends
    const std::string address = Format("{0}?{1}", page, parameters);
    const Task<> cancelledInGame = Browser->Visit(address, messageLifetime.Token());
    const auto hasRedirect = [&server] { return server.PollForRedirect(); };
    const Task<> redirect = Until(hasRedirect), timeLimit = UnscaledDelay(signInTimeout);
    enum { Redirect, CancelledInGame, TimeLimit };  // the tasks of FirstOf, in the same order
    const Task<size_t> end = FirstOf(redirect, cancelledInGame, timeLimit);
    const size_t reason = co_await end;
    if (reason == CancelledInGame) throw Cancelled();
    const std::string code(server.RedirectParameters().Get("code"));
    const bool hasSignedIn = reason == Redirect && !code.empty();
    if (!hasSignedIn) throw SignInDeclined();
    parameters["code"] = code;
    co_return parameters;
}

// Revokes the access token that came with the ID token. The game doesn't need it, because the ID token
// already says who the player is.
Task<> Revoke(std::string address, std::string token) {
    if (address.empty() || token.empty()) co_return;
    const Task<WebResponse> request = WebPost(address, WebForm{{"token", token}});
    try {
        co_await request;
    } catch (const WebError&) {
        LogCurrentException("Can't revoke the access token; it expires within the hour");
    }
}

}  // namespace

// Returns whether players can choose this region.
static bool IsOpen(const std::string& region) {
    return std::ranges::count(DataManager::GameConfig->OpenRegions, Lower(region), &Lower) > 0;
}

// Returns whether the player's region has a GoogleClientId. If the player hasn't chosen a region yet, it is
// enough that one of the regions that players can choose has a GoogleClientId.
bool GoogleSignIn::IsAvailable() {
    const bool mustChooseRegion = !AuthManager::Instance().IsSignedIn() &&
                                  OVServiceEndpointFactory::HomeServer().empty() &&
                                  UserDataManager::Instance().GameOptionSaveData.SelectedRegion.empty();
    if (!mustChooseRegion) return !OVServiceEndpointFactory::CurrentStageInfo().GoogleClientId.empty();
    for (const auto& [region, settings] : *DataManager::StageInfo)
        if (IsOpen(region) && !settings.GoogleClientId.empty()) return true;
    return false;
}

// Uses the authorization code flow of OpenID Connect with PKCE.
Task<std::string> GoogleSignIn::SignIn(std::string nonce) {
    const StageInfo settings = OVServiceEndpointFactory::CurrentStageInfo();  // of the player's region
    if (settings.GoogleClientId.empty()) throw NotAvailable("Accounts of other services");
    const Task<WebResponse> configuration =
        WebGet(settings.GoogleIssuer() + "/.well-known/openid-configuration");
    const Json endpoints = ParseResponse(co_await configuration);

    // The sign-in page gets a hash of this text, and the later token request contains the text itself. That
    // proves that both requests come from this game.
    const std::string verifier = RandomText();
    const WebForm pageParameters{{"client_id", settings.GoogleClientId}, {"response_type", "code"},
        {"scope", "openid email"}, {"prompt", "select_account"}, {"nonce", nonce},
        {"code_challenge", Base64Url(Sha256(verifier))}, {"code_challenge_method", "S256"}};
    const Task<WebForm> authorization =
        OpenSignInPage(Require(endpoints, "authorization_endpoint"), pageParameters);
    const WebForm parametersWithCode = co_await authorization;

    const WebForm tokenRequest{{"grant_type", "authorization_code"}, {"code", parametersWithCode.Get("code")},
        {"redirect_uri", parametersWithCode.Get("redirect_uri")}, {"code_verifier", verifier},
        {"client_id", settings.GoogleClientId}, {"client_secret", settings.GoogleClientSecret}};
    const Task<WebResponse> tokenResponse = WebPost(Require(endpoints, "token_endpoint"), tokenRequest);
    const Json tokens = ParseResponse(co_await tokenResponse);
    // The game only needs the ID token. The access token is revoked in the background, so that the player
    // needn't wait for it.
    Revoke(Read(endpoints, "revocation_endpoint", ""), Read(tokens, "access_token", ""));
    co_return Require(tokens, "id_token");
}

}  // namespace Orvanta

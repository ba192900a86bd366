#include "identity/SignIns.h"

#include "calls/Identity.h"
#include "calls/SignInNonce.h"
#include "core/Text.h"
#include "data/constants/SupplyConsts.h"
#include "data/progression/TutorialStep.h"
#include "data/regions/StageInfo.h"
#include "identity/IdToken.h"
#include "rules/Players.h"
#include "rules/TimePassed.h"
#include "rules/people/Presence.h"
#include "store/Account.h"
#include "store/Database.h"
#include "store/Secrets.h"

namespace Orvanta::Backend {

// Limits how many accounts clients on other machines can create in a day, from one address and in total.
void SignIns::LimitNewAccounts(const std::string& address) {
    const Moment now = Now();
    constexpr std::chrono::days day(1);
    const SupplyConsts& rules = *DataManager::SupplyConsts;
    if (_newAccounts.CountWithin(day, now, address) >= rules.NewPlayersPerAddress ||
        _newAccounts.CountWithin(day, now) >= rules.NewPlayers)
        throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED, "too many accounts have been created today");
    _newAccounts.Add(address, now);
}

identity::SignInResponse SignIns::SignIn(
    const identity::SignInRequest& request, const std::string& address, bool isRemote) {
    if (request.secret().size() < MinSecretLength)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "the secret must have at least 32 characters");
    const std::string secret = HashOf(request.secret());
    const Moment now = Now(), expiration = now + _tokenLifetime;

    Database::Transaction transaction(_store);
    constexpr const char* ownerOfSecret =
        "SELECT owner FROM machine JOIN account ON id = owner WHERE secret = ?";
    std::string owner = _store.Run(ownerOfSecret, Blob{secret}).Text(0);
    const bool hasProvider = !request.provider().empty();
    const Person person = hasProvider ? VerifyPerson(request) : Person();
    if (hasProvider) owner = FindOwner(person, owner, request.link());
    if (owner.empty()) {
        if (request.isguest()) return {};
        if (isRemote) LimitNewAccounts(address);
        owner = CreateAccount();
    }
    _store.Run("INSERT OR REPLACE INTO machine VALUES (?, ?)", Blob{secret}, owner);
    if (hasProvider) {
        _store.Run(
            "INSERT OR REPLACE INTO link VALUES (?, ?, ?, ?)", person.Issuer, person.Id, owner, person.Email);
        Notify(owner, Frontend::SERVER_NOTIFICATION_FORCE_SYNC, "sign_in");
    }

    identity::SignInResponse response;
    response.set_userid(owner);
    response.set_token(CreateToken(owner, now, expiration));
    *response.mutable_expiration() = TimestampOf(expiration);
    response.set_linkedemail(_store.Run("SELECT email FROM link WHERE owner = ?", owner).Text(0));
    transaction.Commit();
    return response;
}

std::string SignIns::CreateToken(const std::string& owner, Moment now, Moment expiration) {
    constexpr int maxTokens = 20;  // of one player, for all devices and windows
    const std::string token = NewSecret();
    _store.Run("DELETE FROM token WHERE expiration <= ?", now.time_since_epoch().count());
    _store.Run(R"(DELETE FROM token WHERE hash IN
                  (SELECT hash FROM token WHERE owner = ? ORDER BY expiration DESC LIMIT -1 OFFSET ?))",
        owner, maxTokens - 1);
    _store.Run("INSERT INTO token VALUES (?, ?, ?)", Blob{HashOf(token)}, owner,
        expiration.time_since_epoch().count());
    return token;
}

std::string SignIns::CreateAccount() {
    const std::string id = NewSecret().substr(0, 28);  // must fit into NetworkRoomInfo::MapCreatorId
    _store.Run("INSERT INTO account (id) VALUES (?)", id);
    Commons::UserState state;
    state.mutable_userdata()->set_userid(id);
    state.mutable_userdata()->set_runnertag(Format("#{0:D4}", _store.LastRowId()));
    state.set_welcomeattendancepoint(-1);  // ApplyTimePassed begins the first day, which is 0
    for (const std::string& taskId : AllTutorialTaskIds())
        (*state.mutable_claimabletasks())[taskId] = 1;  // claimable until the player has seen the tutorial
    ApplyTimePassed(state, Now());
    SavePlayer(_store, state);
    return id;
}

std::string SignIns::OwnerOf(std::string_view token) {
    const auto found = _store.Run("SELECT owner FROM token WHERE hash = ? AND expiration > ?",
        Blob{HashOf(token)}, Now().time_since_epoch().count());
    if (!found) throw Refusal(grpc::StatusCode::UNAUTHENTICATED, "the token is unknown or has expired");
    return found.Text(0);
}

// ----------------------------------------------------------------------------- accounts of other services

// Returns the issuer of the region whose client id the token was issued for. Throws a Refusal if there is no
// such region.
static std::string IssuerOf(const IdToken& token) {
    const std::string audience = token.Audience();
    for (const auto& [name, region] : *DataManager::StageInfo)
        if (!audience.empty() && region.GoogleClientId == audience) return region.GoogleIssuer();
    throw Refusal(grpc::StatusCode::UNAUTHENTICATED, "the ID token was issued for another program");
}

static IdToken ReadToken(const identity::SignInRequest& request) {
    const auto hasGoogle = [](const auto& region) { return !region.second.GoogleClientId.empty(); };
    if (request.provider() != "google" || std::ranges::none_of(*DataManager::StageInfo, hasGoogle))
        throw Refusal(grpc::StatusCode::UNIMPLEMENTED, "sign-in with this provider isn't configured");
    return IdToken(request.idtoken());
}

PublishedKeys::KeyId SignIns::KeyOf(const identity::SignInRequest& request) {
    const IdToken token = ReadToken(request);
    return {IssuerOf(token), token.KeyId()};
}

// Returns whether the client requested the token for this backend. Otherwise, the owner of another backend
// could sign in here with the tokens that players have sent there.
bool SignIns::IsForThisBackend(const IdToken& token, const std::string& secret) const {
    std::vector<std::string> names = BackendNames;
    for (const auto& [name, region] : *DataManager::StageInfo) names.push_back(region.FrontendAddr);
    return std::ranges::any_of(
        names, [&](const std::string& name) { return token.Nonce() == SignInNonce(secret, name); });
}

SignIns::Person SignIns::VerifyPerson(const identity::SignInRequest& request) {
    const IdToken token = ReadToken(request);
    const std::string issuer = IssuerOf(token);
    const IdToken::Person person = token.Verify(_keys.Find({issuer, token.KeyId()}), issuer, Now());
    if (!IsForThisBackend(token, request.secret()))
        throw Refusal(grpc::StatusCode::UNAUTHENTICATED,
            "the ID token was requested by another device or for another backend");
    return {issuer, person.Id, person.Email.empty() ? request.provider() : person.Email};
}

// Returns the account that is linked to this person. If there is none, returns `present`, the account that
// the device's secret opens, unless that is linked to another person's account at the same service. Empty if
// a new account is needed. With `mustLink`, throws a Refusal unless the result is `present`.
std::string SignIns::FindOwner(const Person& person, const std::string& present, bool mustLink) {
    std::string owner =
        _store
            .Run("SELECT owner FROM link JOIN account ON id = owner WHERE issuer = ? AND person = ?",
                person.Issuer, person.Id)
            .Text(0);
    const bool isLinkedToOther(_store.Run("SELECT 1 FROM link WHERE owner = ? AND issuer = ? AND person <> ?",
        present, person.Issuer, person.Id));
    if (owner.empty() && !isLinkedToOther) owner = present;
    if (mustLink && owner != present)
        throw Refusal(
            grpc::StatusCode::ALREADY_EXISTS, "one of the two accounts is already linked to another one");
    return owner;
}

}  // namespace Orvanta::Backend

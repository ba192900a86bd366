#include "identity/SignIns.h"

#include "calls/Identity.h"
#include "calls/SignInNonce.h"
#include "core/Text.h"
#include "data/constants/SupplyConsts.h"
#include "data/progression/TutorialStep.h"
#include "data/regions/StageInfo.h"
#include "identity/IdToken.h"
#include "rules/ClaimStates.h"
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
    const std::string secretHash = HashOf(request.secret());
    const Moment now = Now();
    const Moment expiration = now + _tokenLifetime;

    Database::Transaction transaction(_store);
    constexpr const char* ownerOfSecret =
        "SELECT owner FROM machine JOIN account ON id = owner WHERE secret = ?";
    const std::string devicePlayerId = _store.Run(ownerOfSecret, Blob{secretHash}).Text(0);
    const bool hasProvider = !request.provider().empty();
    const ExternalAccount external = hasProvider ? VerifyExternalAccount(request) : ExternalAccount();
    std::string playerId = hasProvider ? FindPlayerId(external, devicePlayerId) : devicePlayerId;
    // `link` asks to link the external account to the device's account. That is impossible if one of them
    // already has another link. The sign-in would then open a different account, or create one.
    const bool opensOtherAccount = playerId != devicePlayerId;
    if (request.link() && opensOtherAccount)
        throw Refusal(grpc::StatusCode::ALREADY_EXISTS,
            "the external account or the device's account is already linked to another one");
    if (playerId.empty()) {
        // Despite its name, `isguest` asks not to create an account. The empty response means that the secret
        // opens no account, for example because the player has deleted it on another device.
        const bool mustAccountExist = request.isguest();
        if (mustAccountExist) return {};
        if (isRemote) LimitNewAccounts(address);
        playerId = CreateAccount();
    }
    _store.Run("INSERT OR REPLACE INTO machine VALUES (?, ?)", Blob{secretHash}, playerId);
    if (hasProvider) {
        _store.Run("INSERT OR REPLACE INTO link VALUES (?, ?, ?, ?)", external.Issuer, external.Id, playerId,
            external.Email);
        Notify(playerId, Frontend::SERVER_NOTIFICATION_FORCE_SYNC, "sign_in");
    }

    identity::SignInResponse response;
    response.set_userid(playerId);
    response.set_token(CreateToken(playerId, now, expiration));
    *response.mutable_expiration() = TimestampOf(expiration);
    response.set_linkedemail(_store.Run("SELECT email FROM link WHERE owner = ?", playerId).Text(0));
    transaction.Commit();
    return response;
}

std::string SignIns::CreateToken(const std::string& playerId, Moment now, Moment expiration) {
    constexpr int maxTokens = 20;  // of one player, for all devices and windows
    _store.Run("DELETE FROM token WHERE expiration <= ?", now);
    // Deletes the player's oldest tokens to make room for the new one. A LIMIT of -1 means no limit.
    constexpr int keptTokens = maxTokens - 1;
    _store.Run(R"(DELETE FROM token WHERE hash IN
                  (SELECT hash FROM token WHERE owner = ? ORDER BY expiration DESC LIMIT -1 OFFSET ?))",
        playerId, keptTokens);
    const std::string token = NewSecret();
    _store.Run("INSERT INTO token VALUES (?, ?, ?)", Blob{HashOf(token)}, playerId, expiration);
    return token;
}

std::string SignIns::CreateAccount() {
    constexpr size_t idLength = 28;  // must fit into NetworkRoomInfo::MapCreatorId
    const std::string id = NewSecret().substr(0, idLength);
    _store.Run("INSERT INTO account (id) VALUES (?)", id);
    Commons::UserState state;
    state.mutable_userdata()->set_userid(id);
    state.mutable_userdata()->set_runnertag(Format("#{0:D4}", _store.LastRowId()));
    // This field counts the days on which the player plays. ApplyTimePassed begins the first one, day 0.
    constexpr int dayBeforeFirst = -1;
    state.set_welcomeattendancepoint(dayBeforeFirst);
    // For these tasks, `Achieved` means that the client must still show the tutorial. The client claims the
    // task when the tutorial starts.
    for (const std::string& taskId : AllTutorialTaskIds())
        (*state.mutable_claimabletasks())[taskId] = Achieved;
    ApplyTimePassed(state, Now());
    SavePlayer(_store, state);
    return id;
}

std::string SignIns::OwnerOf(std::string_view token) {
    const auto owner =
        _store.Run("SELECT owner FROM token WHERE hash = ? AND expiration > ?", Blob{HashOf(token)}, Now());
    if (!owner) throw Refusal(grpc::StatusCode::UNAUTHENTICATED, "the token is unknown or has expired");
    return owner.Text(0);
}

// ----------------------------------------------------------------------------- accounts of other services

// Returns the sign-in service that must have issued the token; IdToken::Verify checks that later. Each region
// can have its own service, and its own client id for the game. The token's audience is the client id for
// which the token was issued. Throws a Refusal if no region has this client id.
static std::string ConfiguredIssuerFor(const IdToken& token) {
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
    return {.Issuer = ConfiguredIssuerFor(token), .Id = token.KeyId()};
}

// Returns whether the token was requested by the device with this secret, to sign in at this backend. Other
// tokens must be rejected. Otherwise, the owner of another backend could use the tokens of that backend's
// players to sign in here.
bool SignIns::IsForThisSignIn(const IdToken& token, const std::string& secret) const {
    std::vector<std::string> names = BackendNames;
    for (const auto& [name, region] : *DataManager::StageInfo) names.push_back(region.FrontendAddr);
    return std::ranges::any_of(
        names, [&](const std::string& name) { return token.Nonce() == SignInNonce(secret, name); });
}

SignIns::ExternalAccount SignIns::VerifyExternalAccount(const identity::SignInRequest& request) {
    const IdToken token = ReadToken(request);
    const std::string issuer = ConfiguredIssuerFor(token);
    const std::string key = _keys.Find({.Issuer = issuer, .Id = token.KeyId()});
    const IdToken::Subject subject = token.Verify(key, issuer, Now());
    if (!IsForThisSignIn(token, request.secret()))
        throw Refusal(grpc::StatusCode::UNAUTHENTICATED,
            "the ID token was requested by another device or for another backend");
    // Clients treat an account without an email as unlinked, so the provider's name replaces an unknown
    // email.
    const std::string& email = subject.Email.empty() ? request.provider() : subject.Email;
    return {.Issuer = issuer, .Id = subject.Id, .Email = email};
}

// Returns the id of the player whom the external account signs in; empty if a new account must be created.
// `devicePlayerId` is the player whom the device itself signs in; empty if there is none.
std::string SignIns::FindPlayerId(const ExternalAccount& external, const std::string& devicePlayerId) {
    // After a repair of the database, an account may be missing although its links still exist. The JOIN
    // ignores such links.
    const auto linkedAccount =
        _store.Run("SELECT owner FROM link JOIN account ON id = owner WHERE issuer = ? AND person = ?",
            external.Issuer, external.Id);
    if (linkedAccount) return linkedAccount.Text(0);
    // A player can link only one external account of each service. If the device's player has already linked
    // another one, this one belongs to a new player.
    const auto otherLink =
        _store.Run("SELECT 1 FROM link WHERE owner = ? AND issuer = ?", devicePlayerId, external.Issuer);
    const bool canLink = !otherLink;  // SignIn then links the external account to the device's player
    return canLink ? devicePlayerId : "";
}

}  // namespace Orvanta::Backend

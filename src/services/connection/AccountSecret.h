#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// By which a backend knows this player: whoever has it, has the account. Drawn once, and kept in a file of its own,
// since the preferences are wiped when the game starts over. A server elsewhere is named, and has
// one of its own, which opens nothing here.
std::string AccountSecret(std::string_view server = {});
std::string DrawSecret();
// Whether the machine's own has been drawn: else nobody here has been there yet.
bool HasAccountSecret(std::string_view server);

// An account that something else opens, too, is only a guest here. While its secret is kept, it stands before the machine's own,
// which nothing else opens.
bool HasLinkedAccount(std::string_view server);
void StoreLinkedAccount(std::string_view server, const std::string& secret);
// The machine's own becomes a guest, and the machine begins anew; or a guest its own, if it has none.
void MarkAccountLinked(std::string_view server, const std::string& secret);
void MarkAccountUnlinked(std::string_view server, const std::string& secret);
void ForgetLinkedAccounts(const std::string& secret = {});  // at all servers, or only that one

// Once after an account's file and its copy were damaged, so that its player got a new one: where the old file is kept. Else empty.
std::string TakeLostAccount();

// The same server is named in another way from now on.
void RenameAccount(std::string_view from, std::string_view to);

// By which a backend tells the games of one player apart, also of two that run in this data folder at once. The same after a new
// start. No secret.
std::string DeviceId();

}  // namespace Orvanta

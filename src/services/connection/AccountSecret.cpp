#include "connection/AccountSecret.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>
#include <utility>

#include "connection/ProcessIndex.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Guid.h"
#include "core/Log.h"
#include "core/Text.h"
#include "storage/DamagedFile.h"
#include "storage/DataFolder.h"
#include "storage/FolderLock.h"

namespace Orvanta {

static const PerGame<std::string> lostAccount;

// Returns an empty text if the file is missing or damaged, for example by a power cut.
static std::string ReadWhole(const std::string& file, size_t size) {
    const std::string text = FileExists(file) ? ReadFile(file) : "";
    const auto isText = [](char letter) { return letter > 0 && letter < 127; };
    return text.size() >= size && std::ranges::all_of(text, isText) ? text : "";
}

// Returns the secret in the file, or stores `drawn` there if it has none. There is also a copy of the file,
// because without the secret the account can't be opened any more. If both are damaged, renames the file and
// sets `lost` to its new path. A player who wants a new account deletes the file; the copy is ignored then.
static std::string Keep(const std::string& file, const std::string& drawn, std::string& lost) {
    const FolderLock alone(DataFolder());  // two games may start at the same time
    const std::string copy = file + ".copy";
    const std::string known = ReadWhole(file, drawn.size());
    const bool isDeleted = FileTime(file) == 0;  // a damaged file, or a folder in its place, has a time
    const std::string spare = isDeleted ? "" : ReadWhole(copy, drawn.size());
    if (!isDeleted && known.empty() && spare.empty()) {
        if (FileTime(copy) != 0) RenameDamagedFile(copy);
        lost = RenameDamagedFile(file);
        ConsoleLog(LogLevel::Error, Format("{0} and its copy are damaged, and begin anew", file));
    }
    const std::string& kept = !known.empty() ? known : !spare.empty() ? spare : drawn;
    if (known != kept) ReplaceFile(file, kept, 0600);
    if (spare != kept) ReplaceFile(copy, kept, 0600);
    return kept;
}

static std::string FileNameOf(std::string_view server) {
    const std::string_view name = server.substr(server.rfind('/') + 1);  // without "https://"
    return name.empty() ? "account" : Format("account-{0}", name);
}

static std::string OwnFile(std::string_view server) {
    return PathIn(DataFolder(), FileNameOf(server));
}

constexpr std::string_view GuestExtension = ".guest";

static std::string GuestFile(std::string_view server) {
    return OwnFile(server).append(GuestExtension);
}

std::string DrawSecret() {
    return Format("{0}-{1}", Guid::New(), Guid::New());
}

// If the file of a linked account is damaged, the new secret doesn't open any account, and AuthManager uses
// the device account again. The player can sign in with the external account again.
std::string AccountSecret(std::string_view server) {
    std::string lostGuest;
    return HasLinkedAccount(server) ? Keep(GuestFile(server), DrawSecret(), lostGuest)
                                    : Keep(OwnFile(server), DrawSecret(), *lostAccount);
}

bool HasAccountSecret(std::string_view server) {
    return FileExists(OwnFile(server));
}

bool HasLinkedAccount(std::string_view server) {
    return FileExists(GuestFile(server));
}

// Deletes the copy first: if the game ended between the two steps, an old copy would restore the previous
// account.
void StoreLinkedAccount(std::string_view server, const std::string& secret) {
    const FolderLock alone(DataFolder());
    const std::string guest = GuestFile(server);
    DeleteFile(guest + ".copy");
    ReplaceFile(guest, secret, 0600);
}

// Does nothing if another game has changed one of the files meanwhile.
static void Move(const std::string& secret, const std::string& from, const std::string& to) {
    const FolderLock alone(DataFolder());
    if (FileExists(to) || ReadWhole(from, secret.size()) != secret) return;
    for (const std::string& file : {from, to}) DeleteFile(file + ".copy");
    std::filesystem::rename(from, to);
}

void MarkAccountLinked(std::string_view server, const std::string& secret) {
    Move(secret, OwnFile(server), GuestFile(server));
}

void MarkAccountUnlinked(std::string_view server, const std::string& secret) {
    Move(secret, GuestFile(server), OwnFile(server));
}

void ForgetLinkedAccounts(const std::string& secret) {
    const FolderLock alone(DataFolder());
    for (const std::string& name : ListFiles(DataFolder())) {
        const std::string file = PathIn(DataFolder(), name);
        if (!name.ends_with(GuestExtension)) continue;
        if (!secret.empty() && ReadWhole(file, secret.size()) != secret) continue;
        DeleteFile(file + ".copy");
        DeleteFile(file);
    }
}

std::string TakeLostAccount() {
    return std::exchange(*lostAccount, {});
}

void RenameAccount(std::string_view from, std::string_view to) {
    const std::string before = OwnFile(from), now = OwnFile(to);
    if (!FileExists(before) || FileExists(now)) return;
    ReplaceFile(now, ReadFile(before), 0600);
    DeleteFile(before);
    DeleteFile(before + ".copy");
}

// Distinguishes machines with copies of the same data folder: a player may copy it to a new machine, and keep
// playing on the old one.
static uint32_t MachineMark() {
    std::string name;
    std::getline(std::ifstream("/etc/machine-id"), name);  // confidential, so only a hash is used
    return uint32_t(std::hash<std::string>()(name));
}

std::string DeviceId() {
    std::string lost;  // unused: losing a device id does no harm
    return Format("{0}-{1}-{2}", Keep(DataFolder() + "/device", ToText(Guid::New()), lost), MachineMark(),
        ProcessIndex());
}

}  // namespace Orvanta

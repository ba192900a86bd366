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

// A power cut may have left an empty file, and a bad disk anything.
static std::string ReadWhole(const std::string& file, size_t size) {
    const std::string text = FileExists(file) ? ReadFile(file) : "";
    const auto isText = [](char letter) { return letter > 0 && letter < 127; };
    return text.size() >= size && std::ranges::all_of(text, isText) ? text : "";
}

// Without it nobody gets in any more, so there are two. Who deletes the first begins anew.
// `lost` becomes where they are kept if neither can be read.
static std::string Keep(const std::string& file, const std::string& drawn, std::string& lost) {
    const FolderLock alone(DataFolder());  // two games may start for the first time together
    const std::string copy = file + ".copy";
    const std::string known = ReadWhole(file, drawn.size());
    const bool isDeleted = FileTime(file) == 0;  // and not only damaged, or a folder by now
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

// If that of a guest is damaged, the new one opens nothing, and the machine's own comes back. The guest can sign in again.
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

// The game can end between any two steps. A copy goes before its file does: it would bring back who was here earlier.
void StoreLinkedAccount(std::string_view server, const std::string& secret) {
    const FolderLock alone(DataFolder());
    const std::string guest = GuestFile(server);
    DeleteFile(guest + ".copy");
    ReplaceFile(guest, secret, 0600);
}

// Unless another game has signed somebody in or out meanwhile.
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

// Whoever moves to a new machine may copy the folder, and go on playing on the old one.
static uint32_t MachineMark() {
    std::string name;
    std::getline(std::ifstream("/etc/machine-id"), name);  // not for others to know
    return uint32_t(std::hash<std::string>()(name));
}

std::string DeviceId() {
    std::string lost;  // nobody misses it
    return Format("{0}-{1}-{2}", Keep(DataFolder() + "/device", ToText(Guid::New()), lost), MachineMark(),
        ProcessIndex());
}

}  // namespace Orvanta

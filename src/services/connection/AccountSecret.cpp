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

static const PerGame<std::string> damagedAccountFile;

// Returns an empty text if the file is missing or damaged, for example by a power cut.
static std::string ReadIfIntact(const std::string& file, size_t minSize) {
    const std::string text = FileExists(file) ? ReadFile(file) : "";
    const auto isAscii = [](char letter) { return letter > 0 && letter < 127; };
    return text.size() >= minSize && std::ranges::all_of(text, isAscii) ? text : "";
}

// Returns the secret in the file, or stores `newSecret` there if it has none. There is also a copy of the
// file, because without the secret the account can't be opened any more. If both are damaged, renames the
// file and sets `damagedFile` to its new path. A player who wants a new account deletes the file; the copy is
// ignored then.
static std::string LoadOrCreate(
    const std::string& file, const std::string& newSecret, std::string& damagedFile) {
    const FolderLock lock(DataFolder());  // two games may start at the same time
    const std::string copy = file + ".copy";
    const std::string stored = ReadIfIntact(file, newSecret.size());
    const bool isDeleted = FileTime(file) == 0;  // a damaged file, or a folder in its place, has a time
    const std::string copied = isDeleted ? "" : ReadIfIntact(copy, newSecret.size());
    const bool areBothDamaged = !isDeleted && stored.empty() && copied.empty();
    if (areBothDamaged) {
        if (FileTime(copy) != 0) RenameDamagedFile(copy);
        damagedFile = RenameDamagedFile(file);
        ConsoleLog(LogLevel::Error, Format("{0} and its copy are damaged, so a new one is created", file));
    }
    const std::string& secret = !stored.empty() ? stored : !copied.empty() ? copied : newSecret;
    if (stored != secret) ReplaceFile(file, secret, 0600);
    if (copied != secret) ReplaceFile(copy, secret, 0600);
    return secret;
}

static std::string FileNameOf(std::string_view server) {
    const std::string_view name = server.substr(server.rfind('/') + 1);  // without "https://"
    return name.empty() ? "account" : Format("account-{0}", name);
}

static std::string DeviceAccountFile(std::string_view server) {
    return PathIn(DataFolder(), FileNameOf(server));
}

constexpr std::string_view LinkedAccountExtension = ".guest";

static std::string LinkedAccountFile(std::string_view server) {
    return DeviceAccountFile(server).append(LinkedAccountExtension);
}

std::string CreateSecret() {
    return Format("{0}-{1}", Guid::New(), Guid::New());
}

// If the file of a linked account is damaged, the new secret doesn't open any account, and AuthManager uses
// the device account again. The player can sign in with the external account again.
std::string AccountSecret(std::string_view server) {
    std::string unused;  // a damaged linked account isn't lost
    return HasLinkedAccount(server)
               ? LoadOrCreate(LinkedAccountFile(server), CreateSecret(), unused)
               : LoadOrCreate(DeviceAccountFile(server), CreateSecret(), *damagedAccountFile);
}

bool HasAccountSecret(std::string_view server) {
    return FileExists(DeviceAccountFile(server));
}

bool HasLinkedAccount(std::string_view server) {
    return FileExists(LinkedAccountFile(server));
}

// Deletes the old copy before it replaces the file. In the other order, the game could end between the two
// steps, and the old copy might later restore the previous account.
void StoreLinkedAccount(std::string_view server, const std::string& secret) {
    const FolderLock lock(DataFolder());
    const std::string file = LinkedAccountFile(server);
    DeleteFile(file + ".copy");
    ReplaceFile(file, secret, 0600);
}

// Renames the file `from` if it has this secret and if there is no file `to`. Otherwise does nothing: the
// account is already stored there, or another game has changed the files meanwhile.
static void RenameIfUnchanged(const std::string& secret, const std::string& from, const std::string& to) {
    const FolderLock lock(DataFolder());
    if (FileExists(to) || ReadIfIntact(from, secret.size()) != secret) return;
    for (const std::string& file : {from, to}) DeleteFile(file + ".copy");
    std::filesystem::rename(from, to);
}

void MarkAccountLinked(std::string_view server, const std::string& secret) {
    RenameIfUnchanged(secret, DeviceAccountFile(server), LinkedAccountFile(server));
}

void MarkAccountUnlinked(std::string_view server, const std::string& secret) {
    RenameIfUnchanged(secret, LinkedAccountFile(server), DeviceAccountFile(server));
}

void ForgetLinkedAccounts(const std::string& secret) {
    const FolderLock lock(DataFolder());
    for (const std::string& name : ListFiles(DataFolder())) {
        const std::string file = PathIn(DataFolder(), name);
        if (!name.ends_with(LinkedAccountExtension)) continue;
        if (!secret.empty() && ReadIfIntact(file, secret.size()) != secret) continue;
        DeleteFile(file + ".copy");
        DeleteFile(file);
    }
}

std::string PopDamagedAccountFile() {
    return std::exchange(*damagedAccountFile, {});
}

void RenameAccount(std::string_view from, std::string_view to) {
    const std::string oldFile = DeviceAccountFile(from), newFile = DeviceAccountFile(to);
    if (!FileExists(oldFile) || FileExists(newFile)) return;
    ReplaceFile(newFile, ReadFile(oldFile), 0600);
    DeleteFile(oldFile);
    DeleteFile(oldFile + ".copy");
}

// Distinguishes machines with copies of the same data folder: a player may copy it to a new machine, and keep
// playing on the old one.
static uint32_t MachineHash() {
    std::string id;
    std::getline(std::ifstream("/etc/machine-id"), id);  // confidential, so only a hash is used
    return uint32_t(std::hash<std::string>()(id));
}

std::string DeviceId() {
    std::string unused;  // losing a device id does no harm
    return Format("{0}-{1}-{2}", LoadOrCreate(DataFolder() + "/device", ToText(Guid::New()), unused),
        MachineHash(), ProcessIndex());
}

}  // namespace Orvanta

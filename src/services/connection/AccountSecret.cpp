#include "connection/AccountSecret.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>
#include <utility>
#include <vector>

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

constexpr unsigned onlyForOwner = 0600;  // the permissions of files with secrets

static PerGameInstance<std::string> damagedAccountFile;

static std::string BackupOf(const std::string& file) {
    return file + ".copy";
}

// Returns an empty text if the file is missing or damaged, for example by a power cut.
static std::string ReadIfIntact(const std::string& file, size_t minSize) {
    const std::string text = FileExists(file) ? ReadFile(file) : "";
    const auto isAscii = [](char letter) { return letter > 0 && letter < 127; };
    return text.size() >= minSize && std::ranges::all_of(text, isAscii) ? text : "";
}

// Returns the secret in the file, or stores `newSecret` if the file has none. A damaged file is restored from
// a backup, because an account can't be opened without its secret. If both are damaged, renames the file and
// sets `damagedFile` to its new path. If the file is missing, the backup is ignored: players delete the file
// to get a new account.
static std::string LoadOrCreate(
    const std::string& file, const std::string& newSecret, std::string& damagedFile) {
    const FolderLock lock(DataFolder());  // two games may start at the same time
    const std::string backupFile = BackupOf(file);
    const std::string stored = ReadIfIntact(file, newSecret.size());
    const bool isMissing = FileTime(file) == 0;  // a damaged file, or a folder in its place, has a time
    const std::string backup = isMissing ? "" : ReadIfIntact(backupFile, newSecret.size());
    const bool areBothDamaged = !isMissing && stored.empty() && backup.empty();
    if (areBothDamaged) {
        if (FileTime(backupFile) != 0) RenameDamagedFile(backupFile);
        damagedFile = RenameDamagedFile(file);
        ConsoleLog(LogLevel::Error, Format("{0} and its copy are damaged, so a new one is created", file));
    }
    std::string secret = stored;
    if (secret.empty()) secret = backup;
    if (secret.empty()) secret = newSecret;
    if (stored != secret) ReplaceFile(file, secret, onlyForOwner);
    if (backup != secret) ReplaceFile(backupFile, secret, onlyForOwner);
    return secret;
}

static std::string DeviceAccountFile(std::string_view backendName) {
    const std::string_view withoutScheme = backendName.substr(backendName.rfind('/') + 1);
    return PathIn(DataFolder(), withoutScheme.empty() ? "account" : Format("account-{0}", withoutScheme));
}

constexpr std::string_view LinkedAccountExtension = ".guest";

static std::string LinkedAccountFile(std::string_view backendName) {
    return DeviceAccountFile(backendName).append(LinkedAccountExtension);
}

std::string CreateSecret() {
    return Format("{0}-{1}", Guid::New(), Guid::New());
}

std::string AccountSecret(std::string_view backendName) {
    if (!HasLinkedAccount(backendName))
        return LoadOrCreate(DeviceAccountFile(backendName), CreateSecret(), *damagedAccountFile);
    // If the linked account's file and its backup are damaged, this function returns a new secret, which
    // opens no account. AuthManager notices that, and signs in with the device account. No message warns the
    // player about the damaged file, because the external account still opens the linked account.
    std::string unreportedFile;
    return LoadOrCreate(LinkedAccountFile(backendName), CreateSecret(), unreportedFile);
}

bool HasAccountSecret(std::string_view backendName) {
    return FileExists(DeviceAccountFile(backendName));
}

bool HasLinkedAccount(std::string_view backendName) {
    return FileExists(LinkedAccountFile(backendName));
}

// Stores the secret of the linked account. Deletes the outdated backup before it replaces the file. If the
// game replaced the file first and then crashed, the backup could later restore the previous account.
void StoreLinkedAccount(std::string_view backendName, const std::string& secret) {
    const FolderLock lock(DataFolder());
    const std::string file = LinkedAccountFile(backendName);
    DeleteFile(BackupOf(file));
    ReplaceFile(file, secret, onlyForOwner);
}

static bool ContainsSecret(const std::string& file, const std::string& secret) {
    return ReadIfIntact(file, secret.size()) == secret;
}

// Renames `oldFile` if it contains this secret and if `newFile` doesn't exist. Otherwise does nothing: the
// account is already stored in `newFile`, or another running game has changed the files.
static void RenameIfUnchanged(
    const std::string& secret, const std::string& oldFile, const std::string& newFile) {
    const FolderLock lock(DataFolder());
    if (FileExists(newFile) || !ContainsSecret(oldFile, secret)) return;
    DeleteFile(BackupOf(oldFile));
    DeleteFile(BackupOf(newFile));
    std::filesystem::rename(oldFile, newFile);
}

void MarkAccountLinked(std::string_view backendName, const std::string& secret) {
    RenameIfUnchanged(secret, DeviceAccountFile(backendName), LinkedAccountFile(backendName));
}

void MarkAccountUnlinked(std::string_view backendName, const std::string& secret) {
    RenameIfUnchanged(secret, LinkedAccountFile(backendName), DeviceAccountFile(backendName));
}

static std::vector<std::string> LinkedAccountFiles() {
    std::vector<std::string> files;
    for (const std::string& name : ListFiles(DataFolder()))
        if (name.ends_with(LinkedAccountExtension)) files.push_back(PathIn(DataFolder(), name));
    return files;
}

static void DeleteWithBackup(const std::string& file) {
    DeleteFile(BackupOf(file));
    DeleteFile(file);
}

void ForgetLinkedAccounts() {
    const FolderLock lock(DataFolder());
    for (const std::string& file : LinkedAccountFiles()) DeleteWithBackup(file);
}

void ForgetLinkedAccount(const std::string& secret) {
    const FolderLock lock(DataFolder());
    for (const std::string& file : LinkedAccountFiles())
        if (ContainsSecret(file, secret)) DeleteWithBackup(file);
}

std::string PopDamagedAccountFile() {
    return std::exchange(*damagedAccountFile, {});
}

void RenameAccount(std::string_view oldBackendName, std::string_view newBackendName) {
    const std::string oldFile = DeviceAccountFile(oldBackendName);
    const std::string newFile = DeviceAccountFile(newBackendName);
    if (!FileExists(oldFile) || FileExists(newFile)) return;
    ReplaceFile(newFile, ReadFile(oldFile), onlyForOwner);
    DeleteFile(oldFile);
    DeleteFile(BackupOf(oldFile));
}

// Returns a number that differs between machines. A player may copy the data folder to a new machine and keep
// playing on the old one, so the id in the data folder isn't enough to tell the two apart.
static uint32_t MachineHash() {
    std::string id;
    std::getline(std::ifstream("/etc/machine-id"), id);  // confidential, so only a hash is used
    return uint32_t(std::hash<std::string>()(id));
}

std::string DeviceId() {
    std::string unused;  // losing the id does no harm
    const std::string idOfFolder = LoadOrCreate(DataFolder() + "/device", ToText(Guid::New()), unused);
    return Format("{0}-{1}-{2}", idOfFolder, MachineHash(), ProcessIndex());
}

}  // namespace Orvanta

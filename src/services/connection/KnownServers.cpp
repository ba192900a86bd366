#include "connection/KnownServers.h"

#include <openssl/pem.h>
#include <openssl/ssl.h>

#include <future>
#include <map>
#include <memory>
#include <stdexcept>

#include "connection/AccountSecret.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "storage/DataFolder.h"
#include "tasks/Waits.h"
#include "web/CertificateFingerprint.h"

namespace Orvanta::KnownServers {

namespace {

// The trusted certificates by the server's address. Cached, because each call to a home server needs its
// certificate.
PerGameInstance<std::map<std::string, std::string>> certificates;

std::string_view WithoutScheme(std::string_view address) {
    return address.substr(address.rfind('/') + 1);
}

std::string FileOf(std::string_view address) {
    return PathIn(DataFolder() + "/servers", Format("{0}.pem", WithoutScheme(address)));
}

std::string PemOf(X509* certificate) {
    const std::unique_ptr<BIO, decltype(&BIO_free)> text(BIO_new(BIO_s_mem()), BIO_free);
    PEM_write_bio_X509(text.get(), certificate);
    char* start = nullptr;
    const long size = BIO_get_mem_data(text.get(), &start);
    return {start, size_t(size)};
}

// Returns the certificate that the server presents, without checking it. The player decides whether to trust
// the server.
std::string DownloadCertificate(const std::string& server) {
    constexpr int timeout = 5;        // seconds
    constexpr int pollInterval = 50;  // milliseconds
    const std::unique_ptr<SSL_CTX, decltype(&SSL_CTX_free)> context(
        SSL_CTX_new(TLS_client_method()), SSL_CTX_free);
    const std::unique_ptr<BIO, decltype(&BIO_free_all)> connection(
        BIO_new_ssl_connect(context.get()), BIO_free_all);
    BIO_set_conn_hostname(connection.get(), server.c_str());
    SSL* session = nullptr;
    BIO_get_ssl(connection.get(), &session);
    const bool isConnected = BIO_do_connect_retry(connection.get(), timeout, pollInterval) == 1;
    const std::unique_ptr<X509, decltype(&X509_free)> certificate(
        isConnected ? SSL_get1_peer_certificate(session) : nullptr, X509_free);
    if (!certificate)
        throw std::runtime_error(
            Format("can't get the certificate of {0}: there is no TLS connection", server));
    return PemOf(certificate.get());
}

}  // namespace

Task<std::string> FetchCertificate(std::string address) {
    auto certificate =
        std::async(std::launch::async, DownloadCertificate, std::string(WithoutScheme(address)));
    const auto isDone = [&certificate] {
        return certificate.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    };
    co_await Until(isDone);
    co_return certificate.get();
}

std::string CertificateOf(std::string_view address) {
    std::string& certificate = (*certificates)[std::string(address)];
    const std::string file = FileOf(address);
    if (certificate.empty() && FileExists(file)) certificate = ReadFile(file);
    return certificate;
}

void Trust(std::string_view address, std::string_view certificate) {
    BackendNameOf(address);  // must rename an account of an older version before the certificate changes
    ReplaceFile(FileOf(address), certificate);
    (*certificates)[std::string(address)] = certificate;
}

std::string BackendNameOf(std::string_view address) {
    const std::string certificate = CertificateOf(address);
    if (certificate.empty()) return std::string(address);
    std::string fingerprint = FingerprintOf(certificate);
    RenameAccount(address, fingerprint);  // older versions of the game stored the account under the address
    return fingerprint;
}

}  // namespace Orvanta::KnownServers

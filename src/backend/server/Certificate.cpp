/*
 * Keeps a TLS key and its self-signed certificate as PEM text in a folder and puts them into
 * OpenSSL contexts. LoadOrCreate reads both files and tests them with IsPair, which runs UseIn on
 * a temporary context. If a file is missing or the test fails, New generates another pair, which
 * replaces both files.
 */
#include "server/Certificate.h"

#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <memory>
#include <stdexcept>

#include "core/Files.h"

namespace Orvanta::Backend {

namespace {

// Returns the text that was written into the buffer, and frees the buffer.
std::string ReadAndFree(BIO* buffer) {
    char* start = nullptr;
    const long size = BIO_get_mem_data(buffer, &start);
    // Copies the text first, because `start` points into memory that BIO_free releases.
    const std::string text(start, size_t(size));
    BIO_free(buffer);
    return text;
}

std::string PemOf(EVP_PKEY* key) {
    BIO* text = BIO_new(BIO_s_mem());
    PEM_write_bio_PrivateKey(text, key, nullptr, nullptr, 0, nullptr, nullptr);
    return ReadAndFree(text);
}
std::string PemOf(X509* certificate) {
    BIO* text = BIO_new(BIO_s_mem());
    PEM_write_bio_X509(text, certificate);
    return ReadAndFree(text);
}

}  // namespace

Certificate Certificate::New() {
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    X509_set_version(certificate, X509_VERSION_3);
    // The certificate is valid at any time, so that a wrong system clock doesn't lock the player out.
    ASN1_TIME_set_string_X509(X509_getm_notBefore(certificate), "19700101000000Z");
    ASN1_TIME_set_string_X509(X509_getm_notAfter(certificate), "99991231235959Z");
    X509_set_pubkey(certificate, key);
    X509_EXTENSION* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
    constexpr int atTheEnd = -1;
    X509_add_ext(certificate, names, atTheEnd);
    // The signature covers the version, dates, key and extension set above, so a later change to
    // them would make it invalid.
    const bool isSigned = X509_sign(certificate, key, EVP_sha256()) > 0;
    Certificate created{.Key = PemOf(key), .Text = PemOf(certificate)};
    X509_EXTENSION_free(names);
    X509_free(certificate);
    EVP_PKEY_free(key);
    // Throws only now, so that the OpenSSL objects above are freed on failure too.
    if (!isSigned) throw std::runtime_error("can't create a TLS certificate");
    return created;
}

void Certificate::UseIn(SSL_CTX& tls) const {
    BIO* keyText = BIO_new_mem_buf(Key.data(), int(Key.size()));
    BIO* certificateText = BIO_new_mem_buf(Text.data(), int(Text.size()));
    char noPassword[] = "";  // otherwise OpenSSL asks for one on the terminal
    EVP_PKEY* key = PEM_read_bio_PrivateKey(keyText, nullptr, nullptr, noPassword);
    X509* certificate = PEM_read_bio_X509(certificateText, nullptr, nullptr, nullptr);
    // The certificate goes in first: OpenSSL then compares the private key with it and refuses one
    // that doesn't match. Text that can't be parsed gives a null pointer, which ends the check
    // early.
    const bool isUsed = key && certificate && SSL_CTX_use_certificate(&tls, certificate) == 1 &&
                        SSL_CTX_use_PrivateKey(&tls, key) == 1;
    // The context holds its own references, so these can be dropped.
    X509_free(certificate);
    EVP_PKEY_free(key);
    BIO_free(certificateText);
    BIO_free(keyText);
    if (!isUsed) throw std::runtime_error("the TLS certificate and its private key don't belong together");
}

bool Certificate::IsPair() const {
    const std::unique_ptr<SSL_CTX, void (*)(SSL_CTX*)> tls(SSL_CTX_new(TLS_server_method()), &SSL_CTX_free);
    try {
        UseIn(*tls);
        return true;
    } catch (const std::exception&) {
        // Damaged PEM text ends up here too, so LoadOrCreate replaces it.
        return false;
    }
}

Certificate Certificate::LoadOrCreate(const std::string& folder) {
    const std::string keyFile = folder + "/key.pem";
    const std::string certificateFile = folder + "/certificate.pem";
    if (FileExists(keyFile) && FileExists(certificateFile)) {
        const Certificate existing{.Key = ReadFile(keyFile), .Text = ReadFile(certificateFile)};
        if (existing.IsPair()) return existing;
    }
    const Certificate created = New();
    constexpr unsigned onlyForOwner = 0600;
    // If the process stops between the two writes, the new key is left beside an old or missing
    // certificate, and the next call creates another pair.
    ReplaceFile(keyFile, created.Key, onlyForOwner);
    ReplaceFile(certificateFile, created.Text);
    return created;
}

}  // namespace Orvanta::Backend

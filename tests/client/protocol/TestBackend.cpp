#include "TestBackend.h"

#include <grpcpp/server_builder.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

namespace Orvanta {

namespace {

std::string Taken(BIO* text) {
    char* start = nullptr;
    const long size = BIO_get_mem_data(text, &start);
    const std::string taken(start, size_t(size));
    BIO_free(text);
    return taken;
}

// Signed by itself, for this machine and the next hour.
grpc::SslServerCredentialsOptions::PemKeyCertPair NewCertificate() {
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
    X509_set_version(certificate, X509_VERSION_3);
    X509_gmtime_adj(X509_getm_notBefore(certificate), -60);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    X509_EXTENSION* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
    X509_add_ext(certificate, names, -1);
    X509_sign(certificate, key, EVP_sha256());

    BIO* keyText = BIO_new(BIO_s_mem());
    BIO* certificateText = BIO_new(BIO_s_mem());
    PEM_write_bio_PrivateKey(keyText, key, nullptr, nullptr, 0, nullptr, nullptr);
    PEM_write_bio_X509(certificateText, certificate);
    X509_EXTENSION_free(names);
    X509_free(certificate);
    EVP_PKEY_free(key);
    return {Taken(keyText), Taken(certificateText)};
}

}  // namespace

TestBackend::TestBackend() {
    const auto pair = NewCertificate();
    _certificate = pair.cert_chain;
    grpc::SslServerCredentialsOptions options;
    options.pem_key_cert_pairs = {pair};
    grpc::ServerBuilder builder;
    builder.AddListeningPort("127.0.0.1:0", grpc::SslServerCredentials(options), &_port);
    builder.RegisterService(&_sync);
    builder.RegisterService(&_matchmake);
    _server = builder.BuildAndStart();
}

TestBackend::~TestBackend() {
    _server->Shutdown(std::chrono::system_clock::now());
}

GrpcChannel TestBackend::Channel() const {
    return GrpcUtils::GetChannel("https://127.0.0.1:" + std::to_string(_port), _certificate);
}

}  // namespace Orvanta

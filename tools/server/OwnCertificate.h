#pragma once
#include <httplib.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <cstdio>
#include <filesystem>
#include <functional>
#include <memory>

// A certificate that names this machine and is signed by nobody else.
struct OwnCertificate {
    OwnCertificate() {
        // X.509 counts versions from 0, so this is version 3, which extensions need.
        X509_set_version(certificate, 2);
        ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
        // Valid from a minute ago, so a clock that is slightly behind doesn't reject it.
        X509_gmtime_adj(X509_getm_notBefore(certificate), -60);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 365 * 24 * 3600);
        X509_set_pubkey(certificate, key);
        X509_NAME* name = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("test"), -1, -1, 0);
        X509_set_issuer_name(certificate, name);
        X509_EXTENSION* host = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
        X509_add_ext(certificate, host, -1);
        X509_EXTENSION_free(host);
        // Comes last, because the signature covers everything set above.
        X509_sign(certificate, key, EVP_sha256());
    }
    ~OwnCertificate() {
        X509_free(certificate);
        EVP_PKEY_free(key);
    }
    // A copy would free the same key and certificate a second time.
    OwnCertificate(const OwnCertificate&) = delete;

    void Write(const std::filesystem::path& path) const {
        std::unique_ptr<FILE, int (*)(FILE*)> file(fopen(path.c_str(), "w"), fclose);
        if (!file || !PEM_write_X509(file.get(), certificate)) throw std::runtime_error("can't write " + path.string());
    }
    // What httplib::SSLServer is made of. Debian 13 has one that gives its context as SSL_CTX&, newer ones do as void*.
    auto Setup() const {
        // The callback keeps `this`, so the object must still be there whenever it is called.
        const auto setup = [this](void* context) {
            auto* ssl = static_cast<SSL_CTX*>(context);
            return SSL_CTX_use_certificate(ssl, certificate) == 1 && SSL_CTX_use_PrivateKey(ssl, key) == 1;
        };
        if constexpr (std::is_constructible_v<httplib::SSLServer, bool (*)(void*)>)
            return std::function<bool(void*)>(setup);
        else
            return std::function<bool(SSL_CTX&)>([setup](SSL_CTX& context) { return setup(&context); });
    }
    // Both are made before the constructor's body runs, although they are declared below it.
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
};

#pragma once
#include <openssl/pem.h>
#include <openssl/x509v3.h>

#include <cstdio>
#include <filesystem>
#include <memory>

// A certificate that names this machine and is signed by nobody else.
struct OwnCertificate {
    OwnCertificate() {
        X509_set_version(certificate, 2);
        ASN1_INTEGER_set(X509_get_serialNumber(certificate), 1);
        X509_gmtime_adj(X509_getm_notBefore(certificate), -60);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 365 * 24 * 3600);
        X509_set_pubkey(certificate, key);
        X509_NAME* name = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("test"), -1, -1, 0);
        X509_set_issuer_name(certificate, name);
        X509_EXTENSION* host = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "IP:127.0.0.1");
        X509_add_ext(certificate, host, -1);
        X509_EXTENSION_free(host);
        X509_sign(certificate, key, EVP_sha256());
    }
    ~OwnCertificate() {
        X509_free(certificate);
        EVP_PKEY_free(key);
    }
    OwnCertificate(const OwnCertificate&) = delete;

    void Write(const std::filesystem::path& path) const {
        std::unique_ptr<FILE, int (*)(FILE*)> file(fopen(path.c_str(), "w"), fclose);
        if (!file || !PEM_write_X509(file.get(), certificate)) throw std::runtime_error("can't write " + path.string());
    }
    EVP_PKEY* key = EVP_EC_gen("P-256");
    X509* certificate = X509_new();
};

#include "standin/payments/MerchantKey.h"

#include <QMessageAuthenticationCode>
#include <openssl/evp.h>
#include <openssl/rsa.h>
#include <openssl/x509.h>

namespace standin::MerchantKey {
namespace {
EVP_PKEY* key() {
    static EVP_PKEY* const made = EVP_RSA_gen(2048);
    return made;
}

const uchar* bytesOf(const QByteArray& data) { return reinterpret_cast<const uchar*>(data.constData()); }
}

QByteArray privateKey() {
    PKCS8_PRIV_KEY_INFO* info = EVP_PKEY2PKCS8(key());
    uchar* der = nullptr;
    const int size = i2d_PKCS8_PRIV_KEY_INFO(info, &der);
    const QByteArray text = QByteArray(reinterpret_cast<const char*>(der), size).toBase64();
    OPENSSL_free(der);
    PKCS8_PRIV_KEY_INFO_free(info);
    return text;
}

QByteArray digestOf(const QByteArray& text) {
    return QMessageAuthenticationCode::hash(text, privateKey(), QCryptographicHash::Sha256).toHex();
}

bool verifies(const QByteArray& text, const QByteArray& signature) {
    EVP_MD_CTX* context = EVP_MD_CTX_new();
    const bool isGood =
        EVP_DigestVerifyInit(context, nullptr, EVP_sha1(), nullptr, key()) == 1 &&
        EVP_DigestVerify(context, bytesOf(signature), signature.size(), bytesOf(text), text.size()) == 1;
    EVP_MD_CTX_free(context);
    return isGood;
}
}

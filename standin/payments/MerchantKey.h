#pragma once

#include <QByteArray>

// The seller's RSA key for payments. It is made anew by every process, when it is first needed.
namespace standin::MerchantKey {
QByteArray privateKey();                     // PKCS #8 in Base64
QByteArray digestOf(const QByteArray& text); // that only the seller can make, in hexadecimal
bool verifies(const QByteArray& text, const QByteArray& signature); // with SHA-1
}

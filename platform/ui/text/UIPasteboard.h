#pragma once

#include <QUrl>

// What the user has copied, shared with the desktop's other programs.
namespace UIPasteboard {
QString string();
void setString(const QString& text);
QUrl URL();                       // empty when no address was copied
void setURL(const QUrl& address); // as an address and as text
}

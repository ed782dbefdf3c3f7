/*
 * Reads and writes the desktop's clipboard through Qt, as plain text or as an address.
 */
#include "platform/ui/text/UIPasteboard.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>

QString UIPasteboard::string() { return QGuiApplication::clipboard()->text(); }

void UIPasteboard::setString(const QString& text) { QGuiApplication::clipboard()->setText(text); }

QUrl UIPasteboard::URL() {
    const QMimeData* copied = QGuiApplication::clipboard()->mimeData();
    return copied ? copied->urls().value(0) : QUrl();
}

void UIPasteboard::setURL(const QUrl& address) {
    // The clipboard takes ownership of the data it is given, hence the release at the end.
    auto copied = std::make_unique<QMimeData>();
    copied->setUrls({address});
    copied->setText(address.toString());
    QGuiApplication::clipboard()->setMimeData(copied.release());
}

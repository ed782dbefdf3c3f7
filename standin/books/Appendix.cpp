/*
 * Gathers the extra pages of a work from its folder, with the files beside them and a drawn
 * picture for each scene a page names. A work without a folder lists no files and so gets an empty
 * appendix.
 */
#include "standin/books/Appendix.h"

#include "standin/Topic.h"
#include "standin/pictures/Pictures.h"

#include <QDir>
#include <QMimeDatabase>
#include <QRegularExpression>

namespace standin {
Appendix appendixOf(const QString& work) {
    static const QRegularExpression title("<title>(.*)</title>"), scene(R"(scene-(\w+)\.jpg)");
    const QString folder = "books/illustrated/" + work + '/';
    Appendix appendix;
    // Sorting by name fixes the order of the pages, and with it their order in the book.
    for (const QFileInfo& file : QDir(topicPath(folder)).entryInfoList(QDir::Files, QDir::Name)) {
        const QByteArray content = topicFile(folder + file.fileName());
        if (file.suffix() != "xhtml") {
            const QString type = QMimeDatabase().mimeTypeForFile(file, QMimeDatabase::MatchExtension).name();
            appendix.files.append({file.fileName(), type, content});
            continue;
        }
        const QString page = QString::fromUtf8(content);
        // A page without a title element gets an empty title.
        appendix.pages.append({file.baseName(), title.match(page).captured(1), content});
        for (const QRegularExpressionMatch& named : scene.globalMatch(page))
            appendix.files.append(
                {named.captured(), "image/jpeg", jpegOf(drawScene(named.captured(1), {900, 600}))});
    }
    return appendix;
}
}

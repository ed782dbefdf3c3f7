#pragma once

#include <QList>
#include <QString>

namespace standin {
// The illustrated pages at the end of a work: the files of "books/illustrated/<work>". A picture that a page
// calls "scene-tea.jpg" is drawn.
struct Appendix {
    struct Page {
        QString name; // without its ending
        QString title;
        QByteArray content;
    };
    struct File {
        QString name;
        QString type;
        QByteArray content;
    };

    QList<Page> pages;
    QList<File> files; // that the pages show or play
};

Appendix appendixOf(const QString& work); // empty for most
}

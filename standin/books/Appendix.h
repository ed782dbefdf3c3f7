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
    struct Picture {
        QString name;
        QString type;
        QByteArray content;
    };

    QList<Page> pages;
    QList<Picture> pictures;
};

Appendix appendixOf(const QString& work); // empty for most
}

#pragma once

#include "engine/entry/CClickResult.h"

#include <QImage>
#include <QList>
#include <QRectF>
#include <QString>

// What a tap on a page has hit, as the screens take it.
struct ZQClickResult {
    engine::ClickType type = engine::ClickNothing;
    engine::LinkType AType = engine::LinkType::None; // the link around what was hit
    bool isHttpUrl = false;                          // the medium lies in the web
    QString url;   // the picture's or the medium's source, the text of a ConLink
    QString href;  // the link's file
    QString tagId; // and the place in it
    int anchorPageIndex = 0;
    QString text;   // a footnote's or the captions
    QString imgSrc; // the same as url
    QList<QImage> images;
    bool audioControls = false;
    bool audioAutoPlay = false;
    bool audioLoop = false;
    QRectF bounds; // in points

    // Whether what was hit shows a picture file of the book.
    bool showsPicture() const;
    QString description() const;
};

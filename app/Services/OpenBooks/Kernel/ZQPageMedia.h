#pragma once

#include <QByteArray>
#include <QImage>
#include <QList>
#include <QRectF>
#include <QString>

// What lies on a page besides its picture. Rectangles are in points of the page, paths lie inside the book.

struct ZQGalleryInfo {
    QRectF scrollRect;
    QRectF pageIndicatorRect;
    int imageCount = 0;
    bool hasText = false; // captions
    QStringList imageFiles;
    QList<QImage> images; // one for each file; null for one that can't be read
    QList<QRectF> places; // where each one stands on the page, beside its caption
};

struct ZQGifInfo {
    QRectF gifRect;
    QString gifFilePath;
    QByteArray gifData;
};

struct ZQVideoInfo {
    QRectF videoRect;
    int index = 0;
    bool isControl = false;
    bool isLoop = false;
    bool isAutoPlay = false;
    QString videoFile;
    QString postImage;
};

struct ZQInteractiveBlock {
    QRectF iconRect;
    int blockType = 0;
};

// The covers over one answer.
struct ZQCoverRectInfo {
    QList<QRectF> coverRects;
    bool isCovered = false;
    QRgb rgbColor = 0; // 0xRRGGBB
};

// A picture file of the book; a comic's page.
struct ZQImageInfo {
    QString imagePath;
    QSizeF imageSize; // in pixels
    int outlineIndex = 0;
    int pageIndex = 0; // in its chapter

    QSizeF imageSizeFitWidth(double width) const;
    QSizeF imageSizeFitHeight(double height) const;
    // Into the box, with its proportions.
    QSizeF imageSizeFitSize(QSizeF box) const;
};

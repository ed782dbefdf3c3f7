#pragma once

#include <QImage>
#include <QList>
#include <QRectF>
#include <QString>

// What a tap on a page has hit.
struct ZQClickResult {
    enum Type {
        Nothing = 0, // or a link: see AType
        Picture = 2,
        RareCharacter = 3,
        BodyPicture = 4, // with captions
        Footnote = 5,
        FullScreenPicture = 6,
        FrontCover = 7,
        Gallery = 8,
        Signature = 9,
        FixedPicture = 10, // not to be opened
        ConLink = 11,
        Audio = 12,
        Video = 13,
        AcrossPagePicture = 14,
        AnimatedPicture = 15,
        TextInput = 16,
        Choice = 17, // a check box or radio button
        Button = 19,
        Submit = 20,
    };
    enum Link { NoLink = 0, WebAddress = 1, Anchor = 2, File = 4, MailAddress = 5 };

    int type = Nothing;
    int AType = NoLink;     // the link around what was hit
    bool isHttpUrl = false; // the medium lies in the web
    QString url;            // the picture's or the medium's source, the text of a ConLink
    QString href;           // the link's file
    QString tagId;          // and the place in it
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

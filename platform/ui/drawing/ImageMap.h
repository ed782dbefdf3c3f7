#pragma once

#include "platform/ui/UIImage.h"

#include <QHash>
#include <QStringList>

#include <mutex>

// The pictures of the application by name. The folder resources/images holds them: SVG, PNG, JPEG and GIF
// files go by their own names, and tables (*.images) give further names, one a line:
//
//     name             picture             options
//     icon_back        glyph:chevron_left  size=24 color=#333333
//     avatar_70x70     glyph:person        size=70 color=#FFFFFF background=#D8DCE2 radius=35 scale=0.6
//     star_full        image:star          size=14 color=accent
//     pull_back        image:card          caps=10,10,10,10
//
// A glyph is one of the Material icon font, emoji:🙂 one of the emoji font. size is the side or WIDTHxHEIGHT in
// points; scale is the part of it that the picture itself takes; color tints the picture; template=yes lets
// the view's tint colour it.
class ImageMap {
public:
    static ImageMap& shared();

    explicit ImageMap(const QString& folder);

    UIImage image(const QString& name); // no image when the name is unknown
    bool contains(const QString& name);
    QStringList names();
    // What is wrong in the tables: bad lines, unknown glyphs, missing files, names given twice.
    QStringList faults();

private:
    struct Entry {
        QString picture;
        QHash<QString, QString> options;
        QString place; // file and line
    };

    void load();
    void readTable(const QString& path);
    UIImage make(const Entry& entry);
    UIImage picture(const QString& kind, const QString& name);

    QString folder;
    std::recursive_mutex mutex;
    bool loaded = false;
    QHash<QString, Entry> entries;
    QHash<QString, UIImage> made;
    QStringList problems;
};

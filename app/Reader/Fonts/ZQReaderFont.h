#pragma once

#include "platform/core/Object.h"

#include <QVariantMap>

enum ZQFontState {
    ZQFontStateNotDownloaded,
    ZQFontStateDownloading,
    ZQFontStateInterrupted, // it failed, or the application ended meanwhile
    ZQFontStateDownloaded
};

// A font that books can be read in. Changes on the main thread only.
class ZQReaderFont : public Object {
    Q_OBJECT
    FIELD(QString, fontName) // its PostScript name, and the name of its file
    FIELD(QString, displayFontName)
    FIELD(QString, fontSizeStr)            // how much there is to download
    OBSERVED(int, fontState, setFontState) // a ZQFontState
    OBSERVED(double, downloadProgress, setDownloadProgress)
    OBSERVED(bool, selected, setSelected) // marked in the list of fonts; not kept
public:
    bool isMissing() const {
        return fontState_ == ZQFontStateNotDownloaded || fontState_ == ZQFontStateInterrupted;
    }
    QString fontFilePath() const;
    static QString pathInFontFolder(const QString& name);

    QVariantMap archive() const;
    static Ref<ZQReaderFont> fontWithArchive(const QVariantMap& archive);
};

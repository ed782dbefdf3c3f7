/*
 * Turns a font into a map of plain values for the saved list and back, by going through its Qt
 * properties by name, and tells where its file lies.
 */
#include "app/Reader/Fonts/ZQReaderFont.h"

#include "app/ZQFramework/Store/ZQSandbox.h"

namespace {
// Each string must equal a property name in the header and is also the key in the saved list: a
// renamed property needs both changed, and values saved under the old key are then not read.
constexpr const char* archivedKeys[] = {"fontName", "displayFontName", "fontSizeStr", "fontState",
                                        "downloadProgress"};
}

QString ZQReaderFont::fontFilePath() const { return pathInFontFolder(fontName); }

QString ZQReaderFont::pathInFontFolder(const QString& name) {
    return ZQSandbox::fontFilesDirectory() + '/' + name;
}

QVariantMap ZQReaderFont::archive() const {
    QVariantMap values;
    for (const char* key : archivedKeys)
        values[key] = property(key);
    return values;
}

Ref<ZQReaderFont> ZQReaderFont::fontWithArchive(const QVariantMap& archive) {
    const auto font = make<ZQReaderFont>();
    // A key that the map lacks leaves the new font's default in place.
    for (const char* key : archivedKeys)
        if (archive.contains(key)) font->setProperty(key, archive[key]);
    return font;
}

#include "moc_ZQReaderFont.cpp"

/*
 * Sets a new entry's defaults, caches its converted title, and turns an entry into a map and back.
 * Both directions of the archive walk one list of property names, so writing and reading stay in
 * step.
 */
#include "app/Services/OpenBooks/Kernel/ZQOutline.h"

#include "app/Services/OpenBooks/Kernel/ZQKernel.h"

namespace {
// Stored lists use these names as keys, so a renamed one no longer matches archives already
// written. Fields not named here, such as isBought, aren't kept.
constexpr const char* archivedKeys[] = {
    "text",      "level",    "parentIndex",  "startByte",    "endByte",     "startPageCount",
    "pageCount", "isExist",  "outlineIndex", "chapterIndex", "anchorLabel", "documentPath",
    "pageIndex", "volumeId", "chapterId",    "isFree",       "isTimeFree",  "resourceSize",
};
}

ZQOutline::ZQOutline() {
    isExist = true;
    weightedTextCount = -1;
}

QString ZQOutline::big5Text() const {
    if (text.isEmpty()) return {};
    // Converts again only when the title has changed since the last call.
    if (convertedText != text) {
        big5 = ZQKernel::convertStringBig5(text);
        convertedText = text;
    }
    return big5;
}

QString ZQOutline::description() const {
    return QStringLiteral("outlineIndex :%1, chapterIndex :%2, startPageCount :%3, pageCount :%4")
        .arg(outlineIndex)
        .arg(chapterIndex)
        .arg(startPageCount)
        .arg(pageCount);
}

QVariantMap ZQOutline::archive() const {
    QVariantMap values;
    for (const char* key : archivedKeys)
        values[key] = property(key);
    return values;
}

Ref<ZQOutline> ZQOutline::outlineWithArchive(const QVariantMap& archive) {
    const auto outline = make<ZQOutline>();
    outline->isExist = false; // unless the archive says so
    for (const char* key : archivedKeys)
        if (archive.contains(key)) outline->setProperty(key, archive[key]);
    return outline;
}

#include "moc_ZQOutline.cpp"

/*
 * Looks installed fonts up by PostScript name with fontconfig and reads their raw tables with
 * FreeType. Each public call goes through findFace(), which asks fontconfig anew, so nothing is
 * cached between calls. An empty path is the one sign that a font is missing.
 */
#include "platform/services/SystemFonts.h"

#include "platform/core/Queue.h"

#include <QHash>
#include <QScopeGuard>

#include <fontconfig/fontconfig.h>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_TRUETYPE_TABLES_H

namespace {
struct InstalledFace {
    QByteArray path; // empty when there is none
    int index = 0;
};

// Fonts that the application counts on, and the installed ones that take their place.
QByteArray installedName(const QString& name) {
    // Any name that isn't a key here passes through unchanged.
    static const QHash<QString, QString> standIns{{"FZLTHK--GBK1-0", "NotoSansCJKsc-Regular"},
                                                  {"Times New Roman", "NotoSerif-Regular"}};
    return standIns.value(name, name).toUtf8();
}

// The index matters as much as the path, as one collection file can hold several faces. When
// "X-Bold" isn't found, the search starts again with "X-Medium"; that name no longer ends in
// "-Bold", so it goes at most one step deeper.
InstalledFace findFace(const QString& name) {
    FcPattern* wanted =
        FcPatternBuild(nullptr, FC_POSTSCRIPT_NAME, FcTypeString, installedName(name).constData(), nullptr);
    FcObjectSet* fields = FcObjectSetBuild(FC_FILE, FC_INDEX, nullptr);
    FcFontSet* found = FcFontList(nullptr, wanted, fields);
    FcObjectSetDestroy(fields);
    FcPatternDestroy(wanted);
    if (!found) return {};

    InstalledFace face;
    FcChar8* path = nullptr;
    if (found->nfont > 0 && FcPatternGetString(found->fonts[0], FC_FILE, 0, &path) == FcResultMatch) {
        // The string belongs to the font set, so it is copied before the set is destroyed.
        face.path = reinterpret_cast<const char*>(path);
        FcPatternGetInteger(found->fonts[0], FC_INDEX, 0, &face.index);
    }
    FcFontSetDestroy(found);
    // Newer versions of a font may have no bold face, but one a little less so.
    if (face.path.isEmpty() && name.endsWith("-Bold")) return findFace(name.chopped(4) + "Medium");
    return face;
}

// The loop ends at the first index that FreeType refuses, which is the one after the last table. A
// table that can't be loaded stays in the list with its tag and empty data.
QList<SystemFonts::Table> tablesOf(FT_Face face) {
    QList<SystemFonts::Table> tables;
    FT_ULong tag = 0, length = 0;
    for (FT_UInt index = 0; FT_Sfnt_Table_Info(face, index, &tag, &length) == 0; index++) {
        QByteArray data(length, Qt::Uninitialized);
        if (FT_Load_Sfnt_Table(face, tag, 0, reinterpret_cast<FT_Byte*>(data.data()), &length) != 0)
            data.clear();
        tables.append({quint32(tag), data});
    }
    return tables;
}
}

SystemFonts& SystemFonts::shared() {
    static SystemFonts fonts;
    return fonts;
}

bool SystemFonts::hasFont(const QString& name) const { return !findFace(name).path.isEmpty(); }

QList<SystemFonts::Table> SystemFonts::tablesOfFont(const QString& name) const {
    const InstalledFace installed = findFace(name);
    FT_Library library = nullptr;
    if (installed.path.isEmpty() || FT_Init_FreeType(&library) != 0) return {};
    // This also frees the face that is opened below. The tables are copies and outlive it.
    const auto closing = qScopeGuard([library] { FT_Done_FreeType(library); });
    FT_Face face = nullptr;
    if (FT_New_Face(library, installed.path.constData(), installed.index, &face) != 0) return {};
    return tablesOf(face);
}

void SystemFonts::matchFont(const QString& name, const ProgressHandler& handler) {
    // The font is looked up on the caller's thread, before the task is queued; only the handler
    // runs in the background. A missing font gives DidBegin, DidFail and DidFinish, all with 0.
    Queue::background().async([isThere = hasFont(name), handler] {
        handler(DidBegin, 0);
        if (!isThere) handler(DidFail, 0);
        handler(DidFinish, isThere ? 100 : 0);
    });
}

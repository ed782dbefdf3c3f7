/*
 * Reads a font's PostScript name through FreeType; the temporary Locked lasts until the name is
 * copied into the QString.
 */
#include "app/Services/OpenBooks/Kernel/FontNameWithFile.h"

#include "engine/fonts/FontFace.h"

#include <ft2build.h>
#include FT_FREETYPE_H

QString fontNameWithFile(const QString& path) {
    const auto font = path.isEmpty() ? nullptr : engine::FontFace::open(path.toStdString());
    if (!font) return {};
    return QString::fromLatin1(FT_Get_Postscript_Name(engine::FontFace::Locked(*font)));
}

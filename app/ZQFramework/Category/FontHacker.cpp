/*
 * Gives the platform's font class two fixed faces to use in place of others; a font asked for by
 * name gets the normal face.
 */
#include "app/ZQFramework/Category/FontHacker.h"

namespace {
const QString normalFace = "FZLTHK--GBK1-0";
const QString boldFace = "STHeitiSC-Medium";
}

void FontHacker::install() {
    UIFont::setReplacements(
        {[] { return normalFace; }, [] { return boldFace; }, [](const QString&) { return normalFace; }});
}

UIFont FontHacker::getNormalFont(double size) { return UIFont::face(normalFace, size); }
UIFont FontHacker::getBlodFont(double size) { return UIFont::face(boldFace, size); }

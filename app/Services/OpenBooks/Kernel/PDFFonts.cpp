/*
 * Tells MuPDF which font files to use for documents without fonts of their own. install puts the
 * PDFFonts into the context as its user pointer and registers two callbacks. When the library
 * needs a font, these get the object back from the context, look for a file in the folder and open
 * it. A null from them makes the library fall back on its own fonts.
 */
#include "app/Services/OpenBooks/Kernel/PDFFonts.h"

#include "app/Services/OpenBooks/Kernel/PDFCalls.h"

#include <mupdf/pdf.h>

#include <QFileInfo>

#include <algorithm>
#include <string_view>

namespace {

struct StandardFont {
    std::string_view name;
    const char* file;
};

constexpr StandardFont standardFonts[] = {
    {"Courier", "NimbusMonL-Regu.cff"},
    {"Courier-Bold", "NimbusMonL-Bold.cff"},
    {"Courier-Oblique", "NimbusMonL-ReguObli.cff"},
    {"Courier-BoldOblique", "NimbusMonL-BoldObli.cff"},
    {"Helvetica", "NimbusSanL-Regu.cff"},
    {"Helvetica-Bold", "NimbusSanL-Bold.cff"},
    {"Helvetica-Oblique", "NimbusSanL-ReguItal.cff"},
    {"Helvetica-BoldOblique", "NimbusSanL-BoldItal.cff"},
    {"Times-Roman", "NimbusRomNo9L-Regu.cff"},
    {"Times-Bold", "NimbusRomNo9L-Medi.cff"},
    {"Times-Italic", "NimbusRomNo9L-ReguItal.cff"},
    {"Times-BoldItalic", "NimbusRomNo9L-MediItal.cff"},
    {"Symbol", "StandardSymL.cff"},
    {"ZapfDingbats", "Dingbats.cff"},
};

const PDFFonts& fontsOf(fz_context* context) { return *static_cast<PDFFonts*>(fz_user_context(context)); }

// A file that can't be read as a font counts like a missing one: attempt stops the error here, and
// the null goes to the library.
fz_font* open(fz_context* context, const char* name, const QByteArray& file) {
    if (file.isNull()) return nullptr;
    fz_font* font = nullptr;
    attempt(context, [&] { font = fz_new_font_from_file(context, name, file.constData(), 0, 0); });
    return font;
}

fz_font* loadFont(fz_context* context, const char* name, int, int, int) {
    // pdf_clean_font_name turns other names of the standard fonts into those of the table, as
    // ArialMT into Helvetica; a name that isn't in the table leads to no file.
    return open(context, name, fontsOf(context).fileOfStandardFont(pdf_clean_font_name(name)));
}

fz_font* loadChineseFont(fz_context* context, const char* name, int, int) {
    return open(context, name, fontsOf(context).fileOfChineseFont());
}

}

PDFFonts::PDFFonts(const QString& resourceFolder) : folder(resourceFolder + "/resources/fonts/") {}

void PDFFonts::install(fz_context* context) const {
    fz_set_user_context(context, const_cast<PDFFonts*>(this));
    fz_install_load_system_font_funcs(context, loadFont, loadChineseFont, nullptr);
}

QByteArray PDFFonts::existing(const QString& name) const {
    return QFileInfo::exists(folder + name) ? (folder + name).toUtf8() : QByteArray();
}

QByteArray PDFFonts::fileOfStandardFont(const char* name) const {
    const auto font = std::ranges::find(standardFonts, name, &StandardFont::name);
    return font == std::end(standardFonts) ? QByteArray() : existing(font->file);
}

QByteArray PDFFonts::fileOfChineseFont() const { return existing("droid/DroidSansFallback.ttf"); }

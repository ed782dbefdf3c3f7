/*
 * Gives MuPDF replacement fonts for documents that don't embed their own. The constructor opens
 * the font files once and keeps them under their standard names, and install hangs the object on a
 * context and registers two callbacks there. Both callbacks end in load, which takes the object
 * back from the context, looks up the open file and builds a font from its bytes. A null from load
 * leaves the choice to the library.
 */
#include "platform/filehosts/pdf/Fonts.h"

#include "platform/filehosts/pdf/Attempt.h"

#include <mupdf/pdf.h>

namespace {

struct StandardFont {
    const char *name, *file;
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
constexpr const char* chineseFont = "droid/DroidSansFallback.ttf";

}

Fonts::Fonts(const std::string& folder) {
    const auto open = [&](const char* name, const char* file) {
        // A file that can't be opened gets no entry, so load later returns null for that name.
        if (std::FILE* const opened = std::fopen((folder + '/' + file).c_str(), "rb")) files[name] = opened;
    };
    for (const StandardFont& font : standardFonts)
        open(font.name, font.file);
    open(chineseFont, chineseFont);
}

void Fonts::install(fz_context* context) const {
    // The callbacks capture nothing, so the context's user pointer is their way back to the open
    // files. load casts it back to const.
    fz_set_user_context(context, const_cast<Fonts*>(this));
    fz_install_load_system_font_funcs(
        context,
        [](fz_context* context, const char* name, int, int, int) {
            // Documents use aliases, which the library maps to the standard names: "Arial,Bold"
            // becomes "Helvetica-Bold", which is a key here.
            return load(context, name, pdf_clean_font_name(name));
        },
        [](fz_context* context, const char* name, int, int) { return load(context, name, chineseFont); },
        nullptr);
}

fz_font* Fonts::load(fz_context* context, const char* name, const std::string& standardName) {
    const auto& files = static_cast<const Fonts*>(fz_user_context(context))->files;
    const auto found = files.find(standardName);
    if (found == files.end()) return nullptr;
    // Declared outside the attempt, so that the drops below reach whatever was made before a step
    // failed. Dropping null does nothing.
    fz_stream* file = nullptr;
    fz_buffer* content = nullptr;
    fz_font* font = nullptr;
    attempt(context, [&] {
        file = fz_open_file_ptr_no_close(context, found->second);
        // The same open file serves each load of its font, and the one before left it at its end.
        // Without the rewind the second load would read nothing.
        fz_seek(context, file, 0, SEEK_SET);
        content = fz_read_all(context, file, 0);
        font = fz_new_font_from_buffer(context, name, content, 0, 0);
    });
    // The font holds its own reference to the buffer, so this gives up just the local one.
    fz_drop_buffer(context, content);
    fz_drop_stream(context, file);
    return font;
}

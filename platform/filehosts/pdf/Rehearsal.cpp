/*
 * Runs a small built-in PDF through the stages of a real page: it is opened, recorded as a display
 * list and drawn into the room that Questions lends for pictures. The result is thrown away along
 * with the context. Errors and warnings are silenced, and a failed step merely skips the steps
 * after it.
 */
#include "platform/filehosts/pdf/Rehearsal.h"

#include "platform/filehosts/pdf/Attempt.h"

#include <mupdf/pdf.h>

#include <string_view>

namespace {

// The sample has no cross-reference table, so MuPDF finds the objects by scanning for them. Its
// font isn't embedded, which sends the text through Fonts::load. The Length of 51 counts the bytes
// of the content line and must follow any change to it.
constexpr std::string_view sample = R"(%PDF-1.4
1 0 obj <</Type/Catalog/Pages 2 0 R>> endobj
2 0 obj <</Type/Pages/Count 1/Kids[3 0 R]>> endobj
3 0 obj <</Type/Page/Parent 2 0 R/MediaBox[0 0 375 667]/Contents 4 0 R/Resources<</Font<</F 5 0 R>>>>>> endobj
4 0 obj <</Length 51>> stream
0 0 9 9 re f BT /F 14 Tf 9 300 Td (Once upon) Tj ET
endstream endobj
5 0 obj <</Type/Font/Subtype/Type1/BaseFont/Times-Roman>> endobj
trailer <</Root 1 0 R>>)";

}

void rehearse(const Fonts& fonts, const Questions& questions) {
    // With a context of its own, of which nothing is left for the document.
    fz_context* const context = fz_new_context(nullptr, nullptr, FZ_STORE_DEFAULT);
    fz_set_warning_callback(context, nullptr, nullptr);
    fz_set_error_callback(context, nullptr, nullptr);
    fonts.install(context);
    fz_stream* file = nullptr;
    pdf_document* document = nullptr;
    fz_display_list* content = nullptr;
    fz_pixmap* picture = nullptr;
    fz_device* device = nullptr;
    attempt(context, [&] {
        constexpr int width = 750, height = 1334, withAlpha = 1;
        // Four bytes a pixel make 750 * 1334 * 4 = 4002000 bytes, checked against the room at
        // compile time.
        static_assert(width * height * 4 <= HostPage::room);
        file = fz_open_memory(context, reinterpret_cast<const unsigned char*>(sample.data()), sample.size());
        document = pdf_open_document_with_stream(context, file);
        content = fz_new_display_list_from_page_number(context, &document->super, 0);
        // The pixmap borrows the room: dropping it later frees its header and leaves the pixels'
        // memory alone.
        picture = fz_new_pixmap_with_data(context, fz_device_bgr(context), width, height, nullptr, withAlpha,
                                          width * 4, questions.room());
        fz_clear_pixmap_with_value(context, picture, 0xff);
        // Twice the page's 375 by 667 points fills the 750 by 1334 pixels exactly.
        device = fz_new_draw_device(context, fz_scale(2, 2), picture);
        fz_run_display_list(context, content, device, fz_identity, fz_infinite_rect, nullptr);
        // Closing finishes the drawing and can raise an error, so it stands inside the attempt.
        // The drop below merely frees.
        fz_close_device(context, device);
    });
    // Reached after a failure too, with null for what was never made. The context goes last, since
    // each drop needs it.
    fz_drop_device(context, device);
    fz_drop_pixmap(context, picture);
    fz_drop_display_list(context, content);
    pdf_drop_document(context, document);
    fz_drop_stream(context, file);
    fz_drop_context(context);
}

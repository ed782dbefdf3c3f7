/*
 * Answers questions about a PDF with MuPDF: counts and measures pages, draws them, and gives
 * selected text and the table of contents. answer opens a file that comes along, then turns to the
 * page asked for; readPage records that page in a display list, which draw and select both replay.
 * Loading, reading and drawing run inside attempt, and what a jump may have left behind is dropped
 * after it. Pictures and texts go behind the shared page, and the application can cancel through
 * the cookie that lies in its head.
 */
#include "platform/filehosts/pdf/Document.h"

#include "platform/filehosts/pdf/Attempt.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <string>

#include <sys/mman.h>

namespace {

constexpr std::size_t storeLimit = 16 << 20;

// To decode such a picture takes half a minute. What else is on its page is worth more than the wait.
bool isHuge(const fz_image* picture) {
    // As a double, since the product may not fit an int. 20000 × 10000 is just not huge. The mask
    // counts like a picture of its own, and null ends the chain.
    constexpr double mostPoints = 200e6;
    return picture && (double(picture->w) * picture->h > mostPoints || isHuge(picture->mask));
}

bool hasLeftOut = false; // such a one

bool leavesOut(const fz_image* picture) {
    const bool is = isHuge(picture);
    hasLeftOut = hasLeftOut || is;
    return is;
}

// Writes down what is on a page, but for huge pictures.
fz_device* newListDevice(fz_context* context, fz_display_list* list) {
    fz_device* device = fz_new_list_device(context, list);
    // Lambdas that serve as plain function pointers can't capture, so the library's own functions
    // are kept in statics.
    static const auto fill = device->fill_image; // every such device has the same ones
    static const auto fillMask = device->fill_image_mask;
    static const auto clip = device->clip_image_mask;
    device->fill_image = [](fz_context* context, fz_device* self, fz_image* picture, fz_matrix matrix,
                            float alpha, fz_color_params params) {
        if (!leavesOut(picture)) fill(context, self, picture, matrix, alpha, params);
    };
    device->fill_image_mask = [](fz_context* context, fz_device* self, fz_image* picture, fz_matrix matrix,
                                 fz_colorspace* space, const float* color, float alpha,
                                 fz_color_params params) {
        if (!leavesOut(picture)) fillMask(context, self, picture, matrix, space, color, alpha, params);
    };
    device->clip_image_mask = [](fz_context* context, fz_device* self, fz_image* picture, fz_matrix matrix,
                                 fz_rect scissor) {
        // A clip is undone by a later call and governs what is drawn until then, so it can't be
        // left out like a drawing.
        if (leavesOut(picture)) fz_throw(context, FZ_ERROR_GENERIC, "the page is cut by a huge picture");
        clip(context, self, picture, matrix, scissor);
    };
    return device;
}

// A file that was cut short still counts all its pages; what was on them is missing.
bool hasContents(fz_context* context, fz_page* page) {
    bool has = false;
    attempt(context, [&] {
        pdf_obj* tag = pdf_page_from_fz_page(context, page)->obj;
        // A page without this entry is merely empty. One whose entry leads to neither a stream nor
        // an array has lost its contents.
        pdf_obj* contents = pdf_dict_get(context, tag, PDF_NAME(Contents));
        has = pdf_is_dict(context, tag) &&
              (!contents || pdf_is_stream(context, contents) || pdf_is_array(context, contents));
    });
    return has;
}

// For QDataStream.
void append(std::string& all, int number) {
    // Highest byte first: 258 becomes 0, 0, 1, 2.
    for (const int shift : {24, 16, 8, 0})
        all += char(number >> shift);
}

// Writes each entry as depth, page, number of its parent, length of title and title, parents
// before children; -1 stands for no parent. An entry without a title or a valid page is passed
// over, and its children get its parent: under such an entry at the top, a chapter has depth 1 and
// parent -1.
void append(std::string& all, const fz_outline* entry, int depth, int deepest, int parent, int pageCount,
            int& count) {
    for (; entry; entry = entry->next) {
        int position = parent;
        if (entry->title && entry->page.page >= 0 && entry->page.page < pageCount) {
            for (const int number : {depth, entry->page.page, parent, int(std::strlen(entry->title))})
                append(all, number);
            all += entry->title;
            position = count++;
        }
        if (depth < deepest) append(all, entry->down, depth + 1, deepest, position, pageCount, count);
    }
}

// The part of a line between two points, which are in the order of the page. Either may lie outside.
std::string selectedText(const fz_stext_line& line, fz_point start, fz_point end) {
    const fz_rect box = line.bbox;
    if (start.y > box.y1 || end.y < box.y0) return {};
    const bool startsHere = start.y >= box.y0, endsHere = end.y <= box.y1;
    // For a line from 50 to 300, a selection that starts in it at 120 and ends lower down takes
    // 120 to 300; a line in between is taken whole.
    float left = startsHere ? start.x : box.x0, right = endsHere ? end.x : box.x1;
    // Within one line the upper point may be the right one.
    if (startsHere && endsHere && left > right) std::swap(left, right);
    std::string text;
    for (const fz_stext_char* letter = line.first_char; letter; letter = letter->next) {
        const fz_rect place = fz_rect_from_quad(letter->quad);
        char bytes[FZ_UTFMAX];
        if (place.x1 > left && place.x0 < right)
            text.append(bytes, std::size_t(fz_runetochar(bytes, letter->c)));
    }
    return text;
}

}

// The shared work is used as the library's cookie, so isCancelled must lie where the library looks
// for abort.
static_assert(offsetof(fz_cookie, abort) == 0 && sizeof(fz_cookie) <= sizeof(HostPage::work));

Document::Document(Questions& questions, const Fonts& fonts)
    : questions(questions),
      call(questions.call<PDFCall>()),
      work(static_cast<fz_cookie*>(static_cast<void*>(&questions.head().work))),
      context(fz_new_context(nullptr, nullptr, storeLimit)) {
    fz_set_warning_callback(context, nullptr, nullptr);
    fz_set_error_callback(context, nullptr, nullptr);
    fonts.install(context);
}

void Document::answer() {
    if (const int file = questions.takeFile(); file != -1) state = open(file);
    // Without a new file the result of the last opening stands, so questions after a failed one
    // get the same failure.
    call.result = state;
    call.length = 0;
    if (state != PDFCall::Done) return;
    if (call.kind == PDFCall::CountPages) return void(call.page = pageCount);
    if (call.kind == PDFCall::ReadContents) return readContents();
    turnTo(call.page);
    if (call.kind == PDFCall::MeasurePage) measure();
    if (call.kind == PDFCall::DrawPage) draw();
    if (call.kind == PDFCall::SelectText) select();
}

PDFCall::Result Document::open(int file) {
    // Stands when a jump leaves the attempt midway, or when there are no pages.
    PDFCall::Result result = PDFCall::Damaged;
    attempt(context, [&] {
        document =
            pdf_open_document_with_stream(context, fz_open_file_ptr_no_close(context, fdopen(file, "rb")));
        if (pdf_needs_password(context, document) &&
            !pdf_authenticate_password(context, document, call.password)) {
            // The return leaves the lambda, not the fz_try around it, which must not be left that
            // way.
            result = PDFCall::NeedsPassword;
            return;
        }
        pageCount = pdf_count_pages(context, document);
        if (pageCount > 0) result = PDFCall::Done;
    });
    return result;
}

void Document::turnTo(int newNumber) {
    if (number == newNumber) return;
    fz_drop_display_list(context, content);
    fz_drop_page(context, page);
    content = nullptr;
    page = nullptr;
    // Set before loading, so that a page that can't be loaded isn't tried again for each question
    // about it.
    number = newNumber;
    bounds = {};
    attempt(context, [&] {
        page = fz_load_page(context, &document->super, number);
        bounds = fz_bound_page(context, page);
    });
    // Keeps the size from being 0, by which pageToPicture would divide.
    if (fz_is_empty_irect(fz_round_rect(bounds))) bounds = fz_make_rect(0, 0, 100, 100);
    isLost = !page;
}

void Document::measure() {
    // Rounds outwards: 595.28 × 841.89 from a corner at 0 becomes 596 × 842.
    const fz_irect area = fz_round_rect(bounds);
    call.width = area.x1 - area.x0;
    call.height = area.y1 - area.y0;
}

// The page's corner moves to the picture's, and its size becomes the picture's.
fz_matrix Document::pageToPicture() const {
    const fz_irect area = fz_round_rect(bounds);
    const fz_matrix scale =
        fz_scale(float(call.width) / float(area.x1 - area.x0), float(call.height) / float(area.y1 - area.y0));
    // The move comes first, then the scale: with the corner at (10, 20) and a picture of twice the
    // size, (15, 40) becomes (10, 40).
    return fz_pre_translate(scale, float(-area.x0), float(-area.y0));
}

// A page that is drawn again, larger or with its text selected, isn't read again.
void Document::readPage() {
    if (content || !page) return;
    fz_device* device = nullptr;
    hasLeftOut = false;
    const bool isRead = attempt(context, [&] {
        content = fz_new_display_list(context, bounds);
        device = newListDevice(context, content);
        fz_run_page(context, page, device, fz_identity, work);
        fz_close_device(context, device);
    });
    fz_drop_device(context, device);
    isLost = !isRead || work->errors > 0 || hasLeftOut || !hasContents(context, page);
    // A page with errors keeps its list, for what could be read. A cancelled one is incomplete
    // without having failed, so its list is dropped and the next question reads it again.
    if (isRead && !work->abort) return;
    fz_drop_display_list(context, content);
    content = nullptr;
}

// Kept from page to page, and in large pieces: memory takes longer to come than a page to be drawn.
unsigned char* Document::roomFor(std::size_t size) {
    constexpr std::size_t piece = 2 << 20;
    if (size <= HostPage::room) return questions.room();
    if (size <= ownSize) return own;
    std::free(own);
    // Rounds up to whole pieces: 1500 × 2668 points need 16008000 bytes and get 8 pieces,
    // 16777216.
    ownSize = (size + piece - 1) / piece * piece;
    own = static_cast<unsigned char*>(std::aligned_alloc(piece, ownSize));
    if (!own) ownSize = 0;
    madvise(own, ownSize, MADV_HUGEPAGE);
    return own;
}

void Document::draw() {
    const std::size_t size = std::size_t(call.width) * std::size_t(call.height) * 4;
    unsigned char* const bits = roomFor(size);
    if (!bits) return void(call.result = PDFCall::Lost);
    std::memset(bits, 0xff, size);

    readPage();
    fz_pixmap* picture = nullptr;
    fz_device* device = nullptr;
    if (content)
        attempt(context, [&] {
            constexpr int withAlpha = 1;
            // The pixmap draws into bits without owning them, so dropping it leaves them in place.
            picture = fz_new_pixmap_with_data(context, fz_device_bgr(context), call.width, call.height,
                                              nullptr, withAlpha, call.width * 4, bits);
            device = fz_new_draw_device(context, pageToPicture(), picture);
            fz_run_display_list(context, content, device, fz_identity, fz_infinite_rect, work);
            fz_close_device(context, device);
        });
    fz_drop_device(context, device);
    fz_drop_pixmap(context, picture);
    if (work->abort) fz_purge_glyph_cache(context); // half a letter may be in it
    // White everywhere, alpha included, means that nothing shows. A damaged page of which
    // something shows still counts as done.
    if (isLost && std::all_of(bits, bits + size, [](auto byte) { return byte == 0xff; }))
        call.result = PDFCall::Lost;
    if (bits == own) questions.write(bits, size);
}

void Document::select() {
    readPage();
    fz_stext_page* text = nullptr;
    if (content)
        attempt(context, [&] { text = fz_new_stext_page_from_display_list(context, content, nullptr); });
    if (!text) return;
    const fz_matrix toPage = fz_invert_matrix(pageToPicture());
    fz_point start = fz_transform_point(fz_make_point(call.fromX, call.fromY), toPage);
    fz_point end = fz_transform_point(fz_make_point(call.toX, call.toY), toPage);
    // Orders by height alone; selectedText sorts out two points in one line.
    if (start.y > end.y) std::swap(start, end);
    std::string selected;
    for (const fz_stext_block* block = text->first_block; block; block = block->next) {
        if (block->type != FZ_STEXT_BLOCK_TEXT) continue;
        const std::size_t before = selected.size();
        for (const fz_stext_line* line = block->u.t.first_line; line; line = line->next)
            selected += selectedText(*line, start, end);
        if (selected.size() > before) selected += '\n';
    }
    fz_drop_stext_page(context, text);
    call.length = questions.write(selected.data(), selected.size());
}

void Document::readContents() {
    fz_outline* first = nullptr;
    attempt(context, [&] { first = fz_load_outline(context, &document->super); });
    std::string all;
    int count = 0;
    // Without a table of contents first is null and nothing is written. The titles belong to the
    // outline, so it is dropped afterwards.
    append(all, first, 0, call.depth, -1, pageCount, count);
    call.length = questions.write(all.data(), all.size());
    fz_drop_outline(context, first);
}

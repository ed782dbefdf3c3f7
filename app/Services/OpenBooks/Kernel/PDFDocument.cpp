#include "app/Services/OpenBooks/Kernel/PDFDocument.h"

#include "app/Services/OpenBooks/Kernel/PDFCalls.h"
#include "app/Services/OpenBooks/Kernel/PDFFonts.h"
#include "app/Services/OpenBooks/Kernel/PDFLimits.h"
#include "platform/core/Clock.h"
#include "platform/core/Log.h"

#include <mupdf/pdf.h>

#include <QFile>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <vector>

namespace {

constexpr size_t storeLimit = 16 << 20;
constexpr size_t keptPages = 10;

// One drawing of a page, as those see it who may end it.
struct Drawing {
    fz_cookie cookie{};
    std::atomic<bool> isTooLong{false};

    void abort() { std::atomic_ref(cookie.abort) = 1; }
    bool isAborted() { return std::atomic_ref(cookie.abort); }
};

// Looks at it every second.
QList<Subscription> watch(const std::shared_ptr<Drawing>& drawing, const QString& file) {
    QList<Subscription> looks;
    for (int second = 1; second <= longestDrawing; ++second)
        looks << callAfter(second, [=] {
            if (second < longestDrawing && QFile::exists(file)) return;
            drawing->isTooLong = true;
            drawing->abort();
        });
    return looks;
}

struct KeptPage {
    int number = -1;
    fz_page* page = nullptr; // null for a page that can't be read
    fz_display_list* drawing = nullptr;
    bool takesTooLong = false;
    bool isLost = false; // or what should be on it
    fz_rect bounds = fz_make_rect(0, 0, 100, 100);
};

// The page's corner moves to the picture's, and its size becomes the picture's.
fz_matrix matrixFor(const KeptPage& page, QSize picture) {
    const fz_irect area = fz_round_rect(page.bounds);
    const fz_matrix scale = fz_scale(float(picture.width()) / float(area.x1 - area.x0),
                                     float(picture.height()) / float(area.y1 - area.y0));
    return fz_pre_translate(scale, float(-area.x0), float(-area.y0));
}

bool isBlank(fz_context* context, fz_display_list* drawing) {
    fz_rect drawn = fz_empty_rect;
    fz_device* device = nullptr;
    attempt(context, [&] {
        device = fz_new_bbox_device(context, &drawn);
        fz_run_display_list(context, drawing, device, fz_identity, fz_infinite_rect, nullptr);
        fz_close_device(context, device);
    });
    fz_drop_device(context, device);
    return fz_is_empty_rect(drawn);
}

// A file that was cut short still counts all its pages. What is on a blank one was lost if it names contents.
bool isLost(fz_context* context, const KeptPage& page, fz_display_list* drawing, int errors) {
    bool isWhole = false;
    attempt(context, [&] {
        pdf_obj* tag = pdf_page_from_fz_page(context, page.page)->obj;
        pdf_obj* contents = pdf_dict_get(context, tag, PDF_NAME(Contents));
        const bool areThere = pdf_is_stream(context, contents) || pdf_is_array(context, contents);
        isWhole = pdf_is_dict(context, tag) && (!contents || (areThere && errors == 0));
    });
    return !isWhole && isBlank(context, drawing);
}

// To decode such a picture takes half a minute and a gigabyte, and nobody can end that.
bool isHuge(const fz_image* picture) {
    constexpr double mostPoints = 200e6;
    return picture && (double(picture->w) * picture->h > mostPoints || isHuge(picture->mask));
}

thread_local bool hasLeftOut = false; // such a one

bool leavesOut(const fz_image* picture) {
    const bool is = isHuge(picture);
    hasLeftOut = hasLeftOut || is;
    return is;
}

// The page that is being written down.
thread_local fz_rect writtenPage;
thread_local double writtenTiles = 0; // of all its patterns

// Writes down what is on a page, but for huge pictures and patterns of more tiles than anybody can see.
fz_device* newListDevice(fz_context* context, fz_display_list* list) {
    fz_device* device = fz_new_list_device(context, list);
    static const auto fill = device->fill_image; // every such device has the same ones
    static const auto fillMask = device->fill_image_mask;
    static const auto clip = device->clip_image_mask;
    static const auto tile = device->begin_tile;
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
        if (leavesOut(picture)) fz_throw(context, FZ_ERROR_GENERIC, "the page is cut by a huge picture");
        clip(context, self, picture, matrix, scissor);
    };
    device->begin_tile = [](fz_context* context, fz_device* self, fz_rect area, fz_rect view, float xStep,
                            float yStep, fz_matrix matrix, int id) {
        constexpr double mostTiles = 100e6; // a poster of A0 on a fine screen has a third
        const fz_rect seen =
            fz_intersect_rect(area, fz_transform_rect(writtenPage, fz_invert_matrix(matrix)));
        const double columns = (std::max(0.0F, seen.x1 - seen.x0) + 2 * (view.x1 - view.x0)) / xStep;
        const double rows = (std::max(0.0F, seen.y1 - seen.y0) + 2 * (view.y1 - view.y0)) / yStep;
        const double tiles = std::abs(columns * rows);
        if (writtenTiles + tiles <= mostTiles) {
            writtenTiles += tiles;
        } else { // to fail here would end the page
            area.x1 = area.x0;
            area.y1 = area.y0;
            xStep = yStep = 1e6;
        }
        return tile(context, self, area, view, xStep, yStep, matrix, id);
    };
    return device;
}

void reportProblem(void*, const char* message) { LogDebug("%1", message); }

void addEntries(const fz_outline* entry, int depth, int deepest, int parent, int pageCount,
                QList<PDFDocument::OutlineEntry>& entries) {
    for (; entry; entry = entry->next) {
        int position = parent;
        if (entry->title && entry->page.page >= 0 && entry->page.page < pageCount) {
            position = int(entries.size());
            entries << PDFDocument::OutlineEntry{depth, QString::fromUtf8(entry->title), entry->page.page,
                                                 parent};
        }
        if (depth < deepest) addEntries(entry->down, depth + 1, deepest, position, pageCount, entries);
    }
}

// The part of a line between two points, which are in the order of the page. Either may lie outside.
QString selectedText(const fz_stext_line& line, fz_point start, fz_point end) {
    const fz_rect box = line.bbox;
    if (start.y > box.y1 || end.y < box.y0) return {};
    const bool startsHere = start.y >= box.y0, endsHere = end.y <= box.y1;
    float left = startsHere ? start.x : box.x0, right = endsHere ? end.x : box.x1;
    if (startsHere && endsHere && left > right) std::swap(left, right);
    QString text;
    for (const fz_stext_char* letter = line.first_char; letter; letter = letter->next) {
        const fz_rect place = fz_rect_from_quad(letter->quad);
        if (place.x1 > left && place.x0 < right)
            text += QString::fromUcs4(reinterpret_cast<const char32_t*>(&letter->c), 1);
    }
    return text;
}

}

struct PDFDocument::Library {
    PDFMemory memory;
    PDFFonts fonts;
    fz_context* context = nullptr;
    pdf_document* document = nullptr;
    int pageCount = 0;
    std::vector<KeptPage> pages;
    int drawnPage = -1;
    fz_matrix drawnMatrix = fz_identity;
    QString file;
    std::mutex runningMutex; // guards the next one
    std::shared_ptr<Drawing> running;

    explicit Library(const QString& resourceFolder) : fonts(resourceFolder) {}

    void forget(KeptPage& page) {
        fz_drop_display_list(context, page.drawing);
        fz_drop_page(context, page.page);
        page = {};
    }

    KeptPage& keep(int number);
    void draw(KeptPage& page, QImage& picture, fz_cookie& cookie);
    fz_display_list* drawingOf(KeptPage& page, fz_cookie& cookie);
    void setRunning(const std::shared_ptr<Drawing>& drawing) {
        std::lock_guard lock(runningMutex);
        running = drawing;
    }
};

PDFDocument::PDFDocument(const QString& resourceFolder) : library(std::make_unique<Library>(resourceFolder)) {
    const fz_alloc_context memory = library->memory.functions();
    library->context = fz_new_context(&memory, nullptr, storeLimit);
    if (!library->context) {
        LogError("PDF 上下文初始化失败!");
        return;
    }
    fz_set_warning_callback(library->context, reportProblem, nullptr);
    fz_set_error_callback(library->context, reportProblem, nullptr);
    library->fonts.install(library->context);
}

PDFDocument::~PDFDocument() {
    close();
    fz_drop_context(library->context);
}

PDFDocument::OpenResult PDFDocument::open(const QString& path, const QString& password) {
    close();
    fz_context* context = library->context;
    if (!context) return Damaged;
    const PDFReading reading;
    library->file = path;
    const QByteArray file = path.toUtf8(), key = password.toUtf8();
    pdf_document*& document = library->document;
    OpenResult result = Damaged;
    attempt(context, [&] {
        document = pdf_open_document(context, file.constData());
        result = NeedsPassword;
        if (pdf_needs_password(context, document) &&
            !pdf_authenticate_password(context, document, key.constData()))
            return;
        result = Damaged;
        library->pageCount = pdf_count_pages(context, document);
        if (library->pageCount > 0) result = Opened;
    });
    if (result != Opened) close();
    return result;
}

void PDFDocument::close() {
    for (KeptPage& page : library->pages)
        library->forget(page);
    library->pages.clear();
    library->drawnPage = -1;
    library->pageCount = 0;
    pdf_drop_document(library->context, library->document);
    library->document = nullptr;
}

int PDFDocument::pageCount() const { return library->pageCount; }

QList<PDFDocument::OutlineEntry> PDFDocument::outline(int deepest) const {
    if (!library->document) return {};
    const PDFReading reading;
    fz_outline* first = nullptr;
    attempt(library->context, [&] { first = fz_load_outline(library->context, &library->document->super); });
    QList<OutlineEntry> entries;
    addEntries(first, 0, deepest, -1, library->pageCount, entries);
    fz_drop_outline(library->context, first);
    return entries;
}

KeptPage& PDFDocument::Library::keep(int number) {
    const auto found = std::ranges::find(pages, number, &KeptPage::number);
    if (found != pages.end()) return *found;
    if (pages.size() < keptPages) pages.emplace_back();
    // The free one, else the one that is farthest from here.
    const auto slot = std::ranges::max_element(pages, {}, [&](const KeptPage& page) {
        return page.number == -1 ? std::numeric_limits<int>::max() : std::abs(page.number - number);
    });
    KeptPage& page = *slot;
    forget(page);
    page.number = number;
    if (!document || number < 0 || number >= pageCount) return page;
    page.isLost = !attempt(context, [&] {
        page.page = fz_load_page(context, &document->super, number);
        page.bounds = fz_bound_page(context, page.page);
    });
    if (fz_is_empty_irect(fz_round_rect(page.bounds))) page.bounds = KeptPage().bounds;
    return page;
}

fz_display_list* PDFDocument::Library::drawingOf(KeptPage& page, fz_cookie& cookie) {
    if (page.drawing || !page.page) return page.drawing;
    fz_display_list* drawing = nullptr;
    fz_device* device = nullptr;
    const bool isRead = attempt(context, [&] {
        drawing = fz_new_display_list(context, page.bounds);
        hasLeftOut = false;
        writtenPage = page.bounds;
        writtenTiles = 0;
        device = newListDevice(context, drawing);
        fz_run_page(context, page.page, device, fz_identity, &cookie);
        fz_close_device(context, device);
    });
    fz_drop_device(context, device);
    if (isRead && !std::atomic_ref(cookie.abort)) {
        page.isLost =
            isLost(context, page, drawing, cookie.errors) || (hasLeftOut && isBlank(context, drawing));
        return page.drawing = drawing;
    }
    fz_drop_display_list(context, drawing);
    return nullptr;
}

QSize PDFDocument::pageSize(int page) {
    const PDFReading reading;
    const fz_irect area = fz_round_rect(library->keep(page).bounds);
    return {area.x1 - area.x0, area.y1 - area.y0};
}

PDFDocument::DrawResult PDFDocument::drawPage(int number, QImage& picture,
                                              const std::function<bool()>& isWanted) {
    picture.fill(Qt::white);
    const auto drawing = std::make_shared<Drawing>();
    const PDFReading reading(&drawing->cookie);
    KeptPage& page = library->keep(number);
    if (page.takesTooLong) return TookTooLong;
    library->setRunning(drawing);
    QList<Subscription> looks = watch(drawing, library->file);
    if (!isWanted || isWanted())
        library->draw(page, picture, drawing->cookie);
    else
        drawing->abort();
    library->setRunning(nullptr);
    for (Subscription& look : looks)
        look.cancel();
    page.takesTooLong = drawing->isTooLong || reading.isTooMuch();
    if (page.takesTooLong) return TookTooLong;
    if (drawing->isAborted()) return Aborted;
    return page.isLost ? Lost : Drawn;
}

void PDFDocument::Library::draw(KeptPage& page, QImage& picture, fz_cookie& cookie) {
    fz_display_list* drawing = drawingOf(page, cookie);
    if (!drawing) return;

    drawnPage = page.number;
    drawnMatrix = matrixFor(page, picture.size());
    uchar* bits = picture.bits();
    fz_pixmap* pixmap = nullptr;
    fz_device* device = nullptr;
    const bool isWhole = attempt(context, [&] {
        constexpr int withAlpha = 1;
        pixmap = fz_new_pixmap_with_data(context, fz_device_bgr(context), picture.width(), picture.height(),
                                         nullptr, withAlpha, int(picture.bytesPerLine()), bits);
        device = fz_new_draw_device(context, drawnMatrix, pixmap);
        fz_run_display_list(context, drawing, device, fz_identity, fz_infinite_rect, &cookie);
        fz_close_device(context, device);
    });
    fz_drop_device(context, device);
    fz_drop_pixmap(context, pixmap);
    if (std::atomic_ref(cookie.abort)) fz_purge_glyph_cache(context); // half a letter may be in it
    if (!isWhole) LogDebug("page %1 is not drawn whole", page.number);
}

void PDFDocument::abortDraw() {
    std::lock_guard lock(library->runningMutex);
    if (library->running) library->running->abort();
}

QString PDFDocument::selectText(QPointF from, QPointF to) {
    if (library->drawnPage == -1) return {};
    fz_context* context = library->context;
    fz_cookie cookie{};
    const PDFReading reading;
    fz_display_list* drawing = library->drawingOf(library->keep(library->drawnPage), cookie);
    fz_stext_page* text = nullptr;
    if (drawing)
        attempt(context, [&] { text = fz_new_stext_page_from_display_list(context, drawing, nullptr); });
    if (!text) return {};

    const fz_matrix toPage = fz_invert_matrix(library->drawnMatrix);
    fz_point start = fz_transform_point(fz_make_point(float(from.x()), float(from.y())), toPage);
    fz_point end = fz_transform_point(fz_make_point(float(to.x()), float(to.y())), toPage);
    if (start.y > end.y) std::swap(start, end);
    QString selected;
    for (const fz_stext_block* block = text->first_block; block; block = block->next) {
        if (block->type != FZ_STEXT_BLOCK_TEXT) continue;
        QString blockText;
        for (const fz_stext_line* line = block->u.t.first_line; line; line = line->next)
            blockText += selectedText(*line, start, end);
        if (!blockText.isEmpty()) selected += blockText + '\n';
    }
    fz_drop_stext_page(context, text);
    return selected;
}

/*
 * Bounds the time, work and memory that MuPDF may spend on a document. The __wrap_ functions are
 * called in place of the library's own; they check a limit or an abort, or hand in streams,
 * walkers and painters that do so from inside, and leave the work itself to their __real_
 * counterparts. The PDFReading of the thread keeps the account, and without one its counts and
 * aborts don't apply. Some limits end the data quietly, others throw an error of MuPDF's, which is
 * either stopped at the mesh or note it concerns or passed on to the caller.
 */
#include "app/Services/OpenBooks/Kernel/PDFLimits.h"

#include "app/Services/OpenBooks/Kernel/PDFCalls.h"

#include <mupdf/pdf.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <numeric>
#include <optional>

#include <malloc.h>

namespace {

// Set by the constructor of PDFReading and cleared by its destructor, so a thread has room for one
// reading at a time: the end of a second one would leave the first without its limits.
thread_local PDFReading* currentReading = nullptr;
thread_local std::optional<std::chrono::steady_clock::time_point> shadingBegan; // the one that is being read

bool mayWork(double steps) { return !currentReading || currentReading->mayWork(steps); }

bool mayRead(size_t bytes) {
    if (!currentReading) return true;
    currentReading->count(bytes);
    return !currentReading->isTooMuch();
}

// At 60 steps a byte, the 4e9 steps of a reading are used up after about 66 million bytes of mesh
// data.
bool mayReadMesh(size_t bytes) {
    constexpr double stepsEach = 60;
    return mayWork(stepsEach * double(bytes));
}

constexpr int longestNotes = 5, longestContents = 5; // in seconds

// A photograph may have 30,000 passes. Its decoder asks for more of it only when it comes in small pieces.
bool mayReadPhotograph(size_t) { return !currentReading || !currentReading->hasTaken(longestDrawing); }

// Lends out the bytes of the packed stream without copying them: rp and wp point into its buffer,
// and its own rp moves past the piece, so no byte is given twice. As MuPDF expects of such a
// function, pos then belongs to the end of the piece, and the first byte is returned and already
// stepped over.
template <bool (*MayRead)(size_t), size_t LargestPiece>
int readCounted(fz_context* context, fz_stream* self, size_t most) {
    auto* const packed = static_cast<fz_stream*>(self->state);
    const size_t count = std::min(fz_available(context, packed, most), LargestPiece);
    self->error = packed->error;
    // Beyond the limit the stream looks as if it ended here, so the library goes on with what it
    // has read so far.
    if (!MayRead(count) || count == 0) return EOF;
    self->rp = packed->rp;
    self->wp = packed->rp = packed->rp + count;
    self->pos += int64_t(count);
    return *self->rp++;
}

void closeCounted(fz_context* context, void* packed) {
    fz_drop_stream(context, static_cast<fz_stream*>(packed));
}

// Takes over the caller's reference to the packed stream; closeCounted drops it together with the
// new one.
template <bool (*MayRead)(size_t) = mayRead, size_t LargestPiece = SIZE_MAX>
fz_stream* counted(fz_context* context, fz_stream* packed) {
    return fz_new_stream(context, packed, readCounted<MayRead, LargestPiece>, closeCounted);
}

struct Mesh {
    fz_rect area;
    fz_shade_prepare_fn* prepare;
    fz_shade_process_fn* paint;
    void* painter;
};

// The library hands the same argument to both callbacks. With a Mesh in the painter's place, this
// one too has to pass the real painter on, though it counts nothing.
void prepareCorner(fz_context* context, void* self, fz_vertex* corner, const float* color) {
    const auto* mesh = static_cast<const Mesh*>(self);
    mesh->prepare(context, mesh->painter, corner, color);
}

void paintCounted(fz_context* context, void* self, fz_vertex* a, fz_vertex* b, fz_vertex* c) {
    const auto* mesh = static_cast<const Mesh*>(self);
    const auto [left, right] = std::minmax({a->p.x, b->p.x, c->p.x});
    const auto [top, bottom] = std::minmax({a->p.y, b->p.y, c->p.y});
    const fz_rect painted = fz_intersect_rect({left, top, right, bottom}, mesh->area);
    // Half the rectangle around the triangle, as far as it lies in the area, is the estimate.
    // Corners at (0, 0), (100, 0) and (0, 50) give 2500 points and so 150 + 4 × 2500 = 10,150
    // steps; a triangle outside still costs 150.
    const double points =
        fz_is_empty_rect(painted) ? 0 : double(painted.x1 - painted.x0) * (painted.y1 - painted.y0) / 2;
    constexpr double stepsEach = 150, stepsAPoint = 4;
    if (!mayWork(stepsEach + stepsAPoint * points))
        fz_throw(context, FZ_ERROR_GENERIC, "a mesh has too many triangles");
    mesh->paint(context, mesh->painter, a, b, c);
}

void endIfAborted(fz_context* context) {
    if (currentReading && currentReading->isAborted()) fz_throw(context, FZ_ERROR_ABORT, "aborted");
}

thread_local bool isWritingNote = false;

// Throws only while __wrap_pdf_update_annot is at work, which stops the error; other walks over
// notes and fields are left alone.
void endLateNote(fz_context* context) {
    if (isWritingNote && currentReading && currentReading->hasTaken(longestNotes))
        fz_throw(context, FZ_ERROR_GENERIC, "the notes of a page take too long");
}

// The row painters get no context from the library but need one to throw, so it is kept here for
// them.
thread_local fz_context* pathPainter = nullptr; // while a path is outlined or painted

template <typename Call>
void workOnPath(fz_context* context, const Call& call) {
    endIfAborted(context);
    pathPainter = context;
    // MuPDF's errors are jumps that run no destructors, so the error is caught, pathPainter
    // cleared and the error thrown again. Left set, it would have later walks and painters watched
    // with a context that may be gone.
    const bool isDone = attempt(context, call);
    pathPainter = nullptr;
    if (!isDone) fz_rethrow(context);
}

// Goes through a path for another walker.
struct PathWalk {
    const fz_path_walker* walker;
    void* self;
};
template <auto Command>
struct Step;
// Makes a function for one command of the walker out of the pointer to its member, from which the
// types of the numbers are read: the same code serves moveto with two numbers and curveto with
// six.
template <typename... Numbers, void (*fz_path_walker::*Command)(fz_context*, void*, Numbers...)>
struct Step<Command> {
    static void takeUnlessAborted(fz_context* context, void* self, Numbers... numbers) {
        endIfAborted(context);
        const auto* walk = static_cast<const PathWalk*>(self);
        (walk->walker->*Command)(context, walk->self, numbers...);
    }
};

// Paints the rows of a path one by one.
template <typename... Arguments>
struct RowPainter {
    using Paint = void(Arguments...);
    // A painter is a bare function without room for data, so the real one waits here, one for each
    // signature and thread. Fetching another of the same signature replaces it, so a painter has
    // to be done before the next is fetched.
    static thread_local Paint* paint;

    static void paintUnlessAborted(Arguments... arguments) {
        endIfAborted(pathPainter);
        paint(arguments...);
    }
    static Paint* watched(Paint* painter) {
        // Outside workOnPath there is no context to throw with, so the library gets its own
        // painter back. A null stays null, as the library must see that there is no painter.
        if (!painter || !pathPainter) return painter;
        paint = painter;
        return paintUnlessAborted;
    }
};
template <typename... Arguments>
thread_local typename RowPainter<Arguments...>::Paint* RowPainter<Arguments...>::paint = nullptr;

// How long a path is; a little more where it is bent.
struct PathLength {
    double sum = 0;
    fz_point start{}, here{};

    explicit PathLength(fz_context* context, const fz_path* path) {
        // These four commands are enough: where a walker has no function for rectangles and the
        // shorter forms of curves, MuPDF breaks them down into these.
        fz_path_walker walker{};
        // A move adds no length; it only sets where the next line begins and where closepath
        // returns to.
        walker.moveto = [](fz_context*, void* self, float x, float y) {
            auto* const length = static_cast<PathLength*>(self);
            length->start = length->here = {x, y};
        };
        walker.lineto = [](fz_context*, void* self, float x, float y) {
            static_cast<PathLength*>(self)->goTo({x, y});
        };
        walker.curveto = [](fz_context*, void* self, float x1, float y1, float x2, float y2, float x3,
                            float y3) {
            // A curve is measured along its control points, a way that is never shorter than the
            // curve, so the dashes are rather counted too high than too low.
            for (const fz_point point : {fz_point{x1, y1}, {x2, y2}, {x3, y3}})
                static_cast<PathLength*>(self)->goTo(point);
        };
        walker.closepath = [](fz_context*, void* self) {
            auto* const length = static_cast<PathLength*>(self);
            length->goTo(length->start);
        };
        fz_walk_path(context, path, &walker, this);
    }
    void goTo(fz_point point) {
        sum += std::hypot(point.x - here.x, point.y - here.y);
        here = point;
    }
};

using Bytes = const unsigned char*;
using ColorPainter = RowPainter<unsigned char*, Bytes, int, int, Bytes, int, const fz_overprint*>;
using MaskPainter = RowPainter<unsigned char*, int, Bytes, int, int, int, int, const fz_overprint*>;

}

PDFReading::PDFReading(fz_cookie* cookie) : cookie(cookie) { currentReading = this; }
PDFReading::~PDFReading() { currentReading = nullptr; }

// Refused steps are added as well, so once the sum is over the limit, later requests fail too,
// however small they are.
bool PDFReading::mayWork(double steps) {
    constexpr double most = 4e9; // a poster of A0 on a fine screen needs half
    work += steps;
    return work <= most && !isAborted();
}

// The cookie's abort is a plain int that another thread may set while this one reads it, hence the
// atomic_ref. A reading without a cookie can't be aborted.
bool PDFReading::isAborted() const { return cookie && std::atomic_ref(cookie->abort); }

// Keeps the sum of the blocks within 1 GiB, measured by what malloc really set aside. With 1000
// MiB in use, growing a block from 100 to 130 MiB would make 1030 and is refused with null; the
// old block then stays valid and counted.
void* PDFMemory::resize(void* old, size_t size) {
    constexpr size_t most = 1 << 30;
    const size_t before = malloc_usable_size(old);
    // The size is checked by itself first, so that the sum after it can't overflow. The old block
    // is part of used, so the difference doesn't fall below zero.
    if (size > most || used - before + size > most) return nullptr;
    void* const block = std::realloc(old, size);
    // When a block shrinks, the unsigned difference wraps around, and adding it wraps back to the
    // right sum.
    if (block) used += malloc_usable_size(block) - before;
    return block;
}

// The functions carry a pointer to this object, so it must stay in its place until the context
// that uses them is gone.
fz_alloc_context PDFMemory::functions() {
    return {
        this, [](void* self, size_t size) { return static_cast<PDFMemory*>(self)->resize(nullptr, size); },
        [](void* self, void* old, size_t size) { return static_cast<PDFMemory*>(self)->resize(old, size); },
        [](void* self, void* block) {
            static_cast<PDFMemory*>(self)->used -= malloc_usable_size(block);
            std::free(block);
        }};
}

// The linker leads the library's own calls of these here (app/CMakeLists.txt).
extern "C" {
// C names carry no types, so the linker won't notice when one of these declarations differs from
// the library's function. They must be compared when the library changes.
fz_stream* __real_pdf_open_contents_stream(fz_context*, pdf_document*, pdf_obj*);
fz_stream* __real_pdf_open_stream(fz_context*, pdf_obj*);
fz_stream* __real_pdf_open_stream_number(fz_context*, pdf_document*, int);
fz_stream* __real_pdf_open_stream_with_offset(fz_context*, pdf_document*, int, pdf_obj*, int64_t);

// The streams opened here and below give unpacked data, so a small file that unpacks to very much
// is counted by what comes out.
fz_stream* __wrap_pdf_open_contents_stream(fz_context* context, pdf_document* document, pdf_obj* object) {
    return counted(context, __real_pdf_open_contents_stream(context, document, object));
}
fz_stream* __wrap_pdf_open_stream(fz_context* context, pdf_obj* object) {
    return counted(context, __real_pdf_open_stream(context, object));
}
fz_stream* __wrap_pdf_open_stream_number(fz_context* context, pdf_document* document, int number) {
    return counted(context, __real_pdf_open_stream_number(context, document, number));
}
fz_stream* __wrap_pdf_open_stream_with_offset(fz_context* context, pdf_document* document, int number,
                                              pdf_obj* object, int64_t offset) {
    return counted(context, __real_pdf_open_stream_with_offset(context, document, number, object, offset));
}

// Whether an object stands in itself, which takes long where thousands stand in each other.
int __real_pdf_cycle(fz_context*, pdf_cycle_list*, pdf_cycle_list*, pdf_obj*);

int __wrap_pdf_cycle(fz_context* context, pdf_cycle_list* here, pdf_cycle_list* outer, pdf_obj* object) {
    constexpr int deepest = 2000;
    int depth = 0;
    for (const pdf_cycle_list* around = outer; around; around = around->up)
        if (++depth == deepest) return true;
    return __real_pdf_cycle(context, here, outer, object);
}

// What a mesh consists of.
fz_stream* __real_fz_open_compressed_buffer(fz_context*, fz_compressed_buffer*);
void __real_fz_process_shade(fz_context*, fz_shade*, fz_matrix, fz_rect, fz_shade_prepare_fn*,
                             fz_shade_process_fn*, void*);
// A tile of a pattern.
void __real_fz_paint_pixmap_with_bbox(fz_pixmap*, const fz_pixmap*, int, fz_irect);
// The colours of a shading, of which it needs a thousand.
fz_shade* __real_pdf_load_shading(fz_context*, pdf_document*, pdf_obj*);
void __real_pdf_eval_function(fz_context*, pdf_function*, const float*, int, float*, int);

fz_stream* __wrap_fz_open_compressed_buffer(fz_context* context, fz_compressed_buffer* buffer) {
    return counted<mayReadMesh>(context, __real_fz_open_compressed_buffer(context, buffer));
}
void __wrap_fz_process_shade(fz_context* context, fz_shade* shade, fz_matrix matrix, fz_rect area,
                             fz_shade_prepare_fn* prepare, fz_shade_process_fn* paint, void* painter) {
    if (shade->type < FZ_MESH_TYPE4) // a few hundred triangles
        return __real_fz_process_shade(context, shade, matrix, area, prepare, paint, painter);
    Mesh mesh{area, prepare, paint, painter};
    // An error ends this mesh alone: the triangles painted before it stay, and the page goes on.
    // The Mesh may live on the stack because the library is done with it when the call returns.
    attempt(context, [&] {
        __real_fz_process_shade(context, shade, matrix, area, prepareCorner, paintCounted, &mesh);
    });
}
void __wrap_fz_paint_pixmap_with_bbox(fz_pixmap* page, const fz_pixmap* tile, int alpha, fz_irect area) {
    // The part of the tile inside the area is counted, in double because x + w could overflow an
    // int. A tile from 90 to 110 in an area that ends at 100 is 10 wide.
    const double width = std::min<double>(double(tile->x) + tile->w, area.x1) - std::max(tile->x, area.x0);
    const double height = std::min<double>(double(tile->y) + tile->h, area.y1) - std::max(tile->y, area.y0);
    constexpr double stepsEach = 50;
    // Without the two max, a tile that misses the area in both directions would have two negative
    // sides and a positive product. A refused tile is left out silently, as there is no context to
    // throw with.
    if (mayWork(stepsEach + std::max(0.0, width) * std::max(0.0, height)))
        __real_fz_paint_pixmap_with_bbox(page, tile, alpha, area);
}
fz_shade* __wrap_pdf_load_shading(fz_context* context, pdf_document* document, pdf_obj* object) {
    fz_shade* shade = nullptr;
    shadingBegan = std::chrono::steady_clock::now();
    // The clock has to be stopped after an error too, or functions evaluated later would be
    // measured against this shading; so the error is caught first and thrown again.
    const bool isLoaded =
        attempt(context, [&] { shade = __real_pdf_load_shading(context, document, object); });
    shadingBegan.reset();
    if (!isLoaded) fz_rethrow(context);
    return shade;
}
void __wrap_pdf_eval_function(fz_context* context, pdf_function* function, const float* in, int inputs,
                              float* out, int outputs) {
    // What fails is kept nowhere: a wrong colour would stay.
    if (currentReading && currentReading->isAborted()) fz_throw(context, FZ_ERROR_ABORT, "aborted");
    // The second is for the calls of one shading together, not for each. Functions that are
    // evaluated outside of a shading have no such limit.
    if (shadingBegan && std::chrono::steady_clock::now() - *shadingBegan > std::chrono::seconds(1))
        fz_throw(context, FZ_ERROR_SYNTAX, "a shading takes too long");
    __real_pdf_eval_function(context, function, in, inputs, out, outputs);
}

// Gives the page's notes and fields a look if they have none.
int __real_pdf_update_annot(fz_context*, pdf_annot*);
pdf_annot* __real_pdf_next_annot(fz_context*, pdf_annot*);
pdf_annot* __real_pdf_next_widget(fz_context*, pdf_annot*);

int __wrap_pdf_update_annot(fz_context* context, pdf_annot* note) {
    int hasChanged = false;
    isWritingNote = true;
    attempt(context, [&] { // without them the page still is a page
        // Once the time is over, the remaining notes fail right here, before any work is done for
        // them, and are reported as unchanged.
        endLateNote(context);
        hasChanged = __real_pdf_update_annot(context, note);
    });
    isWritingNote = false;
    return hasChanged;
}
pdf_annot* __wrap_pdf_next_annot(fz_context* context, pdf_annot* note) {
    endLateNote(context);
    return __real_pdf_next_annot(context, note);
}
pdf_annot* __wrap_pdf_next_widget(fz_context* context, pdf_annot* field) {
    endLateNote(context);
    return __real_pdf_next_widget(context, field);
}

// The place of a name.
pdf_obj* __real_pdf_lookup_dest(fz_context*, pdf_document*, pdf_obj*);

// After the time for the contents, names lead nowhere: null is also the answer for an unknown
// name, so the caller can go on without the place.
pdf_obj* __wrap_pdf_lookup_dest(fz_context* context, pdf_document* document, pdf_obj* name) {
    return currentReading && currentReading->hasTaken(longestContents)
               ? nullptr
               : __real_pdf_lookup_dest(context, document, name);
}

fz_stream* __real_fz_open_dctd(fz_context*, fz_stream*, int, int, fz_stream*);

fz_stream* __wrap_fz_open_dctd(fz_context* context, fz_stream* photograph, int colors, int scale,
                               fz_stream* tables) {
    // The new stream takes over a reference, so the photograph is kept for it first and the
    // caller's own reference remains.
    fz_stream* const pieces = counted<mayReadPhotograph, 4096>(context, fz_keep_stream(context, photograph));
    fz_stream* decoder = nullptr;
    const bool isOpen =
        attempt(context, [&] { decoder = __real_fz_open_dctd(context, pieces, colors, scale, tables); });
    // The decoder holds a reference of its own to the pieces, so this one is dropped whether it
    // could be opened or not, and before the error goes on.
    fz_drop_stream(context, pieces);
    if (!isOpen) fz_rethrow(context);
    return decoder;
}

// The memory of the decoders, which know what to do without.
void* __real_fz_malloc_no_throw(fz_context*, size_t);

void* __wrap_fz_malloc_no_throw(fz_context* context, size_t size) {
    return currentReading && currentReading->hasTaken(longestDrawing)
               ? nullptr
               : __real_fz_malloc_no_throw(context, size);
}

// A path may have a million lines, a line a billion dashes, and a text as many letters.
struct fz_rasterizer;
void __real_fz_walk_path(fz_context*, const fz_path*, const fz_path_walker*, void*);
int __real_fz_flatten_fill_path(fz_context*, fz_rasterizer*, const fz_path*, fz_matrix, float, fz_irect,
                                fz_irect*);
int __real_fz_flatten_stroke_path(fz_context*, fz_rasterizer*, const fz_path*, const fz_stroke_state*,
                                  fz_matrix, float, float, fz_irect, fz_irect*);
void __real_fz_convert_rasterizer(fz_context*, fz_rasterizer*, int, fz_pixmap*, unsigned char*,
                                  fz_overprint*);
ColorPainter::Paint* __real_fz_get_span_color_painter(int, int, Bytes, const fz_overprint*);
MaskPainter::Paint* __real_fz_get_span_painter(int, int, int, int, const fz_overprint*);
fz_rect __real_fz_bound_glyph(fz_context*, fz_font*, int, fz_matrix);
float __real_fz_advance_glyph(fz_context*, fz_font*, int, int);
fz_glyph* __real_fz_render_glyph(fz_context*, fz_font*, int, fz_matrix*, fz_colorspace*, const fz_irect*, int,
                                 int);
fz_glyph* __real_fz_render_stroked_glyph(fz_context*, fz_font*, int, fz_matrix*, fz_matrix,
                                         const fz_stroke_state*, const fz_irect*, int);

void __wrap_fz_walk_path(fz_context* context, const fz_path* path, const fz_path_walker* walker, void* self) {
    if (!pathPainter) return __real_fz_walk_path(context, path, walker, self);
    using Walker = fz_path_walker;
    Walker watched{};
    const auto watch = [&]<auto Command>(Step<Command>) {
        // Commands that the walker lacks must stay null here too: by that the library knows that
        // it has to break them down into simpler ones.
        if (walker->*Command) watched.*Command = Step<Command>::takeUnlessAborted;
    };
    watch(Step<&Walker::moveto>());
    watch(Step<&Walker::lineto>());
    watch(Step<&Walker::curveto>());
    watch(Step<&Walker::closepath>());
    watch(Step<&Walker::quadto>());
    watch(Step<&Walker::curvetov>());
    watch(Step<&Walker::curvetoy>());
    watch(Step<&Walker::rectto>());
    // The library passes this in place of self, and the steps take the real walker and its
    // argument out of it again.
    PathWalk walk{walker, self};
    __real_fz_walk_path(context, path, &watched, &walk);
}
int __wrap_fz_flatten_fill_path(fz_context* context, fz_rasterizer* outline, const fz_path* path,
                                fz_matrix matrix, float flatness, fz_irect area, fz_irect* bounds) {
    int isEmpty = false;
    workOnPath(context, [&] {
        isEmpty = __real_fz_flatten_fill_path(context, outline, path, matrix, flatness, area, bounds);
    });
    return isEmpty;
}
int __wrap_fz_flatten_stroke_path(fz_context* context, fz_rasterizer* outline, const fz_path* path,
                                  const fz_stroke_state* stroke, fz_matrix matrix, float flatness,
                                  float width, fz_irect area, fz_irect* bounds) {
    constexpr double mostDashes = 10e6;
    const int dashes = stroke->dash_len;
    const float* const lengths = stroke->dash_list; // more than the 32 that it is declared with
    const double theirLength = std::accumulate(lengths, lengths + dashes, 0.0);
    // Must live as long as the call below, since stroke may point to it. The copy holds just the
    // declared part of the dash list, which is why it may be used only with dash_len 0, as an
    // unbroken line.
    fz_stroke_state line;
    // The path's length divided by that of one round of dashes, times the dashes in a round, gives
    // their number: a path of 20 million with dashes of 1 and 1 has 20 million and is drawn
    // unbroken. A sum of 0, as without dashes, is kept out of the division.
    if (theirLength > 0 && PathLength(context, path).sum / theirLength * dashes > mostDashes) {
        line = *stroke; // with the first dashes at most
        line.dash_len = 0;
        stroke = &line;
    }
    int isEmpty = false;
    workOnPath(context, [&] {
        isEmpty = __real_fz_flatten_stroke_path(context, outline, path, stroke, matrix, flatness, width, area,
                                                bounds);
    });
    return isEmpty;
}
// Row painters that the library fetches while this runs are wrapped, because pathPainter is set;
// so even a single huge path can be ended between two rows.
void __wrap_fz_convert_rasterizer(fz_context* context, fz_rasterizer* path, int isEvenOdd, fz_pixmap* page,
                                  unsigned char* color, fz_overprint* overprint) {
    workOnPath(context,
               [&] { __real_fz_convert_rasterizer(context, path, isEvenOdd, page, color, overprint); });
}
ColorPainter::Paint* __wrap_fz_get_span_color_painter(int colors, int alpha, Bytes color,
                                                      const fz_overprint* overprint) {
    return ColorPainter::watched(__real_fz_get_span_color_painter(colors, alpha, color, overprint));
}
MaskPainter::Paint* __wrap_fz_get_span_painter(int alpha, int maskAlpha, int colors, int opacity,
                                               const fz_overprint* overprint) {
    return MaskPainter::watched(__real_fz_get_span_painter(alpha, maskAlpha, colors, opacity, overprint));
}
// A text is drawn letter by letter through this function and those below, so an abort takes effect
// at the next letter instead of at the end of the text.
fz_rect __wrap_fz_bound_glyph(fz_context* context, fz_font* font, int letter, fz_matrix matrix) {
    endIfAborted(context);
    return __real_fz_bound_glyph(context, font, letter, matrix);
}
float __wrap_fz_advance_glyph(fz_context* context, fz_font* font, int letter, int direction) {
    endIfAborted(context);
    // Laying out the text of a note measures its letters here, which ends a note with a very long
    // text in the middle of its work.
    endLateNote(context);
    return __real_fz_advance_glyph(context, font, letter, direction);
}
fz_glyph* __wrap_fz_render_glyph(fz_context* context, fz_font* font, int letter, fz_matrix* matrix,
                                 fz_colorspace* colors, const fz_irect* area, int alpha, int smoothness) {
    endIfAborted(context);
    return __real_fz_render_glyph(context, font, letter, matrix, colors, area, alpha, smoothness);
}
fz_glyph* __wrap_fz_render_stroked_glyph(fz_context* context, fz_font* font, int letter, fz_matrix* matrix,
                                         fz_matrix page, const fz_stroke_state* stroke, const fz_irect* area,
                                         int smoothness) {
    endIfAborted(context);
    return __real_fz_render_stroked_glyph(context, font, letter, matrix, page, stroke, area, smoothness);
}
}

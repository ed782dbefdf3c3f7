#include "app/Services/OpenBooks/Kernel/PDFLimits.h"

#include <mupdf/pdf.h>

#include <cstdlib>

#include <malloc.h>

namespace {

thread_local PDFReading* currentReading = nullptr;

int readCounted(fz_context* context, fz_stream* self, size_t most) {
    auto* const packed = static_cast<fz_stream*>(self->state);
    const size_t count = fz_available(context, packed, most);
    self->error = packed->error;
    if (currentReading) currentReading->count(count);
    if (count == 0 || (currentReading && currentReading->isTooMuch())) return EOF;
    self->rp = packed->rp;
    self->wp = packed->rp = packed->rp + count;
    self->pos += int64_t(count);
    return *self->rp++;
}

void closeCounted(fz_context* context, void* packed) {
    fz_drop_stream(context, static_cast<fz_stream*>(packed));
}

fz_stream* counted(fz_context* context, fz_stream* packed) {
    return fz_new_stream(context, packed, readCounted, closeCounted);
}

}

PDFReading::PDFReading() { currentReading = this; }
PDFReading::~PDFReading() { currentReading = nullptr; }

void* PDFMemory::resize(void* old, size_t size) {
    constexpr size_t most = 1 << 30;
    const size_t before = malloc_usable_size(old);
    if (size > most || used - before + size > most) return nullptr;
    void* const block = std::realloc(old, size);
    if (block) used += malloc_usable_size(block) - before;
    return block;
}

fz_alloc_context PDFMemory::functions() {
    return {
        this, [](void* self, size_t size) { return static_cast<PDFMemory*>(self)->resize(nullptr, size); },
        [](void* self, void* old, size_t size) { return static_cast<PDFMemory*>(self)->resize(old, size); },
        [](void* self, void* block) {
            static_cast<PDFMemory*>(self)->used -= malloc_usable_size(block);
            std::free(block);
        }};
}

// The linker leads the library's own calls of these four here (app/CMakeLists.txt).
extern "C" {
fz_stream* __real_pdf_open_contents_stream(fz_context*, pdf_document*, pdf_obj*);
fz_stream* __real_pdf_open_stream(fz_context*, pdf_obj*);
fz_stream* __real_pdf_open_stream_number(fz_context*, pdf_document*, int);
fz_stream* __real_pdf_open_stream_with_offset(fz_context*, pdf_document*, int, pdf_obj*, int64_t);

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
}

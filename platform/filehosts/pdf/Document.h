#pragma once

#include "platform/filehosts/Questions.h"
#include "platform/filehosts/pdf/Fonts.h"
#include "platform/filehosts/pdf/PDFCall.h"

#include <mupdf/pdf.h>

// The PDF of this program, which ends with it.
class Document {
public:
    Document(Questions& questions, const Fonts& fonts);

    void answer();

private:
    PDFCall::Result open(int file);
    void turnTo(int number);
    void measure();
    void readPage();
    void draw();
    unsigned char* roomFor(std::size_t size);
    void select();
    void readContents();
    fz_matrix pageToPicture() const;

    Questions& questions;
    PDFCall& call;         // the question, and the answer
    fz_cookie* const work; // ends a drawing that nobody wants any more
    fz_context* const context;
    pdf_document* document = nullptr;
    PDFCall::Result state = PDFCall::Damaged; // how it has opened
    int pageCount = 0;

    int number = -1;         // of the page at hand
    fz_page* page = nullptr; // null for one that can't be read
    fz_rect bounds{};
    fz_display_list* content = nullptr; // of the page, once it was read whole
    bool isLost = false;                // that content, or part of it

    unsigned char* own = nullptr; // room for pictures that are larger than the shared one
    std::size_t ownSize = 0;
};

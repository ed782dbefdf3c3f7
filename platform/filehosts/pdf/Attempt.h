#pragma once

#include <mupdf/fitz.h>

// Calls into the library for PDF, which reports failures by long jumps. False when the call failed. What
// stands in it must own nothing: it may be left anywhere.
template <typename Call>
bool attempt(fz_context* context, const Call& call) {
    fz_try(context) call();
    fz_catch(context) return false;
    return true;
}

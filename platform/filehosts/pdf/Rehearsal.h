#pragma once

#include "platform/filehosts/Questions.h"
#include "platform/filehosts/pdf/Fonts.h"

// Draws a page of its own while nobody waits: then the library, its fonts and the room for a picture are at
// hand. Else a document's first page takes four times as long as the next ones.
void rehearse(const Fonts& fonts, const Questions& questions);

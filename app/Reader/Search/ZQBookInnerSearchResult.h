#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"
#include "platform/core/NSRange.h"

class NSAttributedString;

// A place where the open book has the words that were searched for.
class ZQBookInnerSearchResult : public Object {
public:
    Ref<ZQOutline> outline; // its chapter
    NSRange keywordRange;   // elements of the chapter
    NSRange contentRange;   // those around them
    QString contentStr;     // their text
    QString keyword;
    bool highlighted = false; // the one that the reader is looking at

    NSAttributedString attributedContent() const; // with the keyword in colour
};

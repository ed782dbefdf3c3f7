#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"

// A paragraph to be read aloud. The text is null when there is none.
struct ZQParagraph {
    Ref<ZQOutline> outline;
    QString text;
    int startElementIndex = 0;
    int endElementIndex = 0;
};

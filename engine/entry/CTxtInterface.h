#pragma once

#include "engine/entry/CInterface.h"
#include "engine/readers/CChapter.h"

#include <vector>

namespace engine {

// Plain text books.
class CTxtInterface : public CInterface {
public:
    static CTxtInterface& getInstance();

    // Finds out how the file is encoded. 0, or -1 when it can't be read.
    int loadDocument(const CEBookParams& params);
    // Appends the book's chapters. An OpenResult.
    int getOutlines(const CEBookParams& params, std::vector<CChapter>& chapters);

private:
    CTxtInterface() = default;
};

}

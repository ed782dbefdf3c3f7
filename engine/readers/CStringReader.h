#pragma once

#include "engine/readers/BaseReader.h"

namespace engine {

// A text that the caller hands in, laid out as one paragraph. Nothing in it is read as markup.
class CStringReader : public BaseReader {
public:
    using BaseReader::BaseReader;

    int openText(std::u16string_view text) override;
};

}

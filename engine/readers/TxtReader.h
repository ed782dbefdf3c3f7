#pragma once

#include "engine/files/FileEncoding.h"
#include "engine/readers/BaseReader.h"
#include "engine/text/CodeConverter.h"

#include <string>
#include <string_view>

namespace engine {

// Reads a range of a plain text file line by line.
class TxtReader : public BaseReader {
public:
    int openFile(const std::string& path) override;
    int openByteRange(const std::string& path, uint32_t startByte, uint32_t endByte) override;

protected:
    TxtReader(const std::string& defaultStyleSheetPath, TextEncoding encoding);

    // With the whole file.
    virtual void beginDocument(std::string_view) {}
    // A line without its end; empty lines are left out. The offset is where it starts in the file.
    virtual void addLine(std::u16string_view line, uint32_t offset) = 0;
    virtual void endDocument(const std::string& path, std::string_view content);

    // Damaged characters are replaced, so that nothing behind them is lost.
    std::u16string decode(std::string_view bytes);
    // Of one UTF-16 unit, or a byte.
    size_t unitWidth() const;

    const TextEncoding encoding;

private:
    size_t findLineEnd(std::string_view bytes, size_t from) const;

    CodeConverter converter;
};

}

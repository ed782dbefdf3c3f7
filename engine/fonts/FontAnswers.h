#pragma once

#include "engine/fonts/InstalledFonts.h"

#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

namespace engine {

// What the machine's list of fonts has answered, kept in a file for the next start: to load the list takes longer
// than to lay out a short book. The answers end with any change to the folders that the list was made from.
class FontAnswers {
public:
    explicit FontAnswers(std::string path);

    std::optional<FontFile> find(const std::string& question);
    void keep(const std::string& question, const FontFile& answer, const std::vector<std::string>& sources);

private:
    void save(const std::vector<std::string>& sources) const;

    std::mutex mutex;
    const std::string path;
    std::map<std::string, FontFile> answers;
};

}

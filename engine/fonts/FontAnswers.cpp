/*
 * Remembers which font file answered a question, in memory and in a small text file. The
 * constructor reads the file as long as its sources are unchanged, find looks only in memory, and
 * each new answer rewrites the whole file while keep holds the lock.
 */
#include "engine/fonts/FontAnswers.h"

#include <filesystem>
#include <fstream>

#include <sys/stat.h>
#include <unistd.h>

namespace engine {

namespace {

constexpr size_t mostAnswers = 500;

// 0 for what isn't there.
long long timeOfChange(const std::string& path) {
    struct stat status {};
    if (stat(path.c_str(), &status) != 0) return 0;
    return status.st_mtim.tv_sec * 1000000000LL + status.st_mtim.tv_nsec;
}

}

// Lines of "s TIME SOURCE", then pairs of lines "a INDEX FILE" and the question.
FontAnswers::FontAnswers(std::string file) : path(std::move(file)) {
    std::ifstream input(path);
    char kind = 0;
    long long number = 0;
    std::string text;
    std::string question;
    while (input >> kind >> number && input.get() && std::getline(input, text)) {
        // A source that was absent is saved with 0 and matches while it stays absent. One mismatch
        // leaves the answers empty, as no "a" line has been read yet.
        if (kind == 's' && timeOfChange(text) != number) return; // sources come first
        if (kind == 'a' && std::getline(input, question)) answers[question] = {text, static_cast<int>(number)};
    }
}

std::optional<FontFile> FontAnswers::find(const std::string& question) {
    const std::lock_guard lock(mutex);
    const auto found = answers.find(question);
    return found == answers.end() ? std::nullopt : std::optional(found->second);
}

void FontAnswers::keep(const std::string& question, const FontFile& answer,
                       const std::vector<std::string>& sources) {
    const std::lock_guard lock(mutex);
    // A question that is already known, or that comes after 500 answers, changes nothing and
    // writes no file.
    if (answers.size() < mostAnswers && answers.emplace(question, answer).second) save(sources);
}

void FontAnswers::save(const std::vector<std::string>& sources) const {
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), ignored);
    // The process number keeps two running programs from writing to the same file. The block
    // closes it before the rename puts it in place.
    const std::string fresh = path + '.' + std::to_string(getpid());
    {
        std::ofstream output(fresh);
        for (const std::string& source : sources)
            output << "s " << timeOfChange(source) << ' ' << source << '\n';
        for (const auto& [question, answer] : answers)
            output << "a " << answer.index << ' ' << answer.path << '\n' << question << '\n';
    }
    std::filesystem::rename(fresh, path, ignored);
}

}

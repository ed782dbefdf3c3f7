#pragma once

#include "engine/layout/BasePage.h"
#include "engine/readers/BaseReader.h"

#include <memory>
#include <mutex>

namespace engine {

// A laid-out document, and the right to it: as long as this lives, no other thread draws it, lays it out anew
// or looks at its pages. Empty when the document can't be had.
class LaidOutReader {
public:
    LaidOutReader() = default;
    LaidOutReader(std::shared_ptr<BaseReader> reader, std::unique_lock<std::mutex> lock)
        : reader(std::move(reader)), lock(std::move(lock)) {}
    LaidOutReader(LaidOutReader&&) = default;
    LaidOutReader& operator=(LaidOutReader&&) = delete;

    explicit operator bool() const { return reader != nullptr; }
    BaseReader& operator*() const { return *reader; }
    BaseReader* operator->() const { return reader.get(); }

    // Null when there is no such page.
    BasePage* getPage(int index) const {
        return reader && index >= 0 && index < reader->getPageCount() ? reader->getPages()[index].get()
                                                                      : nullptr;
    }

private:
    std::shared_ptr<BaseReader> reader;
    std::unique_lock<std::mutex> lock;
};

}

#pragma once

#include "engine/layout/DocumentLayout.h"
#include "engine/readers/BaseReader.h"

#include <memory>
#include <shared_mutex>

namespace engine {

// A laid-out document. As long as this lives its type sizes stay those of its pages; other threads look at it
// and draw it at the same time. Empty when the document can't be had.
class LaidOutReader {
public:
    LaidOutReader() = default;
    LaidOutReader(std::shared_ptr<BaseReader> reader, std::shared_ptr<const DocumentLayout> layout,
                  std::shared_lock<std::shared_mutex> typeSizes)
        : reader(std::move(reader)), layout(std::move(layout)), typeSizes(std::move(typeSizes)) {}
    LaidOutReader(LaidOutReader&&) = default;
    LaidOutReader& operator=(LaidOutReader&&) = delete;

    explicit operator bool() const { return reader != nullptr; }
    BaseReader& operator*() const { return *reader; }
    BaseReader* operator->() const { return reader.get(); }

    // Null when the layout was cancelled.
    const DocumentLayout* getLayout() const { return layout.get(); }
    // Null when there is no such page.
    const BasePage* getPage(int index) const { return layout ? layout->getPage(index) : nullptr; }

private:
    std::shared_ptr<BaseReader> reader;
    std::shared_ptr<const DocumentLayout> layout;
    std::shared_lock<std::shared_mutex> typeSizes;
};

}

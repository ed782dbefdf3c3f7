// How much of a book lies between two places.

#include "engine/entry/Application.h"
#include "engine/entry/BookCache.h"
#include "engine/entry/CEpubInterface.h"

#include <algorithm>

namespace engine {

namespace {

// The content files of the open book, each opened when it is asked for.
class BookFiles {
public:
    explicit BookFiles(BookType type) : files(CEpubInterface::getInstance().getHtmlFileList()), type(type) {}

    int count() const { return static_cast<int>(files.size()); }
    // Null when the file can't be read.
    std::shared_ptr<BaseReader> open(int index) const {
        return index < 0 || index >= count() ? nullptr : cache->getReader(params(index));
    }
    int weigh(int index, float imageFactor) const { return cache->getWeight(params(index), imageFactor); }
    int weighPart(int index, int first, int last, float imageFactor) const {
        if (first <= 0 && last < 0) return weigh(index, imageFactor);
        auto reader = open(index);
        if (!reader) return 0;
        return reader->getWeightedCountOfRange(first, last, imageFactor);
    }
    // -1 also for a file that can't be read.
    int lastElement(int index) const {
        auto reader = open(index);
        return reader ? static_cast<int>(reader->getElements().size()) - 1 : -1;
    }

private:
    CEBookParams params(int index) const { return {files[static_cast<size_t>(index)], type}; }

    const std::shared_ptr<BookCache> cache = Application::getInstance().getBookCache();
    const std::vector<std::string> files;
    const BookType type;
};

}

int CEpubInterface::calcHtmlWeightedCounts(BookType type, float imageFactor) {
    const BookFiles files(type);
    int total = 0;
    for (int i = 0; i < files.count(); ++i)
        total += files.weigh(i, imageFactor);
    return total;
}

int CEpubInterface::knownTotal(int total, BookType type, float imageFactor) {
    if (total >= 1) weightedTotal = total;
    if (weightedTotal <= 0) weightedTotal = calcHtmlWeightedCounts(type, imageFactor);
    return weightedTotal;
}

float CEpubInterface::calcReadRate(int startFile, int startElement, int endFile, int endElement, int total,
                                   BookType type, float imageFactor) {
    const BookFiles files(type);
    const int whole = knownTotal(total, type, imageFactor);
    if (whole <= 0) return 0;
    int read = 0;
    for (int i = std::max(startFile, 0); i <= endFile && i < files.count(); ++i)
        read += files.weighPart(i, i == startFile ? startElement : 0, i == endFile ? endElement : -1,
                                imageFactor);
    return static_cast<float>(read) / static_cast<float>(whole);
}

int CEpubInterface::calcEndElementIndexByReadRate(int startFile, int startElement, int total, int& endFile,
                                                  int& endElement, BookType type, float rate,
                                                  float imageFactor) {
    const BookFiles files(type);
    float budget = static_cast<float>(knownTotal(total, type, imageFactor)) * rate;
    const int wholeBudget = static_cast<int>(budget);
    for (int i = std::max(startFile, 0); i < files.count(); ++i) {
        if (const int weight = files.weigh(i, imageFactor);
            i > startFile && weight < static_cast<int>(budget)) {
            budget -= static_cast<float>(weight); // all of it is read
            continue;
        }
        auto reader = files.open(i);
        if (!reader) continue;
        int end = 0;
        bool endsHere;
        {
            endsHere = reader->findEndElementByWeight(
                i == startFile ? startElement : 0, static_cast<int>(budget), wholeBudget, end, imageFactor);
        }
        if (endsHere) {
            // What hardly touches this file ends with the one before.
            const bool isInFileBefore = end == -1;
            endFile = isInFileBefore ? i - 1 : i;
            endElement = isInFileBefore ? files.lastElement(i - 1) : end;
            return 0;
        }
        budget -= static_cast<float>(end);
    }
    endFile = files.count() - 1;
    endElement = files.lastElement(endFile);
    return 0;
}

int CEpubInterface::convertIndexToWeightedIndex(const CEBookParams& params, int elementIndex,
                                                float imageFactor) {
    auto reader = Application::getInstance().getBookCache()->getReader(params);
    if (!reader) return elementIndex;
    if (elementIndex == 0) return 0;
    return reader->getWeightedCountOfRange(0, elementIndex - 1, imageFactor);
}

}

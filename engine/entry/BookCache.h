#pragma once

#include "engine/entry/LaidOutReader.h"
#include "engine/entry/PageInfo.h"
#include "engine/files/FileEncoding.h"
#include "engine/readers/CChapter.h"
#include "engine/readers/CEBookParams.h"

#include <atomic>
#include <condition_variable>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <utility>
#include <vector>

namespace engine {

// The documents of the open book that were used last, and where the pages of all of them begin.
// Any thread may call any operation. Documents are opened side by side, but laid out one at a time.
class BookCache {
public:
    // Null, with an OpenResult, when the document can't be opened.
    std::shared_ptr<BaseReader> openReader(const CEBookParams& params, int& result);
    std::shared_ptr<BaseReader> getReader(const CEBookParams& params);
    // Laid out for drawing. Ask for one at a time.
    LaidOutReader getLaidOutReader(const CEBookParams& params);
    bool hasReaders();
    // The document that is being read is never dropped.
    void setCurrentKey(const std::string& key);

    // Or why the document can't be opened.
    int getPageCount(const CEBookParams& params, int layoutFlag);
    bool isPageLayoutReady(const CEBookParams& params);
    // Null until the document is laid out.
    std::shared_ptr<const PageInfo> getLayout(const CEBookParams& params);

    // The answers in a document's forms, for when it is read again.
    void keepFormValues(const CEBookParams& params, std::vector<FormValue> values);
    // Of all the document's text, remembered: reading progress asks for that of whole books.
    int getWeight(const CEBookParams& params, float imageFactor);

    // When the page style has changed.
    void forgetLayouts();
    // Ends the layout that runs, if there is one, and the reading for others; their callers get no pages.
    void cancelLayout();
    // When the book is closed: for those who still hold the cache, nothing more is laid out.
    void close();

    // These lay the document out when they have to. -1 when there is no such anchor.
    int getPageIndexByAnchor(const CEBookParams& params, const std::string& anchor);
    int getCartoonPageIndexByAnchor(const CEBookParams& params, const std::string& anchor);
    std::vector<ImageRecord> getCartoonPageList(const CEBookParams& params);

    // 0, or -1 when the file can't be read.
    int loadTxtDocument(const CEBookParams& params);
    int getTxtOutlines(const CEBookParams& params, std::vector<CChapter>& chapters);

private:
    struct CachedReader {
        std::string key;
        std::shared_ptr<BaseReader> reader;
        std::shared_ptr<const DocumentLayout> layout; // for drawing; null until then
    };
    struct StoredLayout {
        int pageStyleVersion;
        std::shared_ptr<const PageInfo> info;
    };

    std::shared_ptr<BaseReader> findReader(const std::string& key);
    std::vector<FormValue> findFormValues(const std::string& key);
    void waitToRead(const std::string& key); // until no other thread reads it
    void keepReader(const std::string& key, const std::shared_ptr<BaseReader>& reader);
    std::shared_ptr<BaseReader> openToLayOut(const CEBookParams& params, int& result);
    std::unique_ptr<BaseReader> makeReader(const CEBookParams& params, int& result);
    std::unique_ptr<BaseReader> readDocument(const CEBookParams& params, int& result);
    using LayoutPtr = std::shared_ptr<const DocumentLayout>;
    LayoutPtr layOut(const CEBookParams& params, BaseReader& reader, DocumentLayout::Purpose purpose);
    bool startLayout(DocumentLayout& layout);
    void storeLayout(const CEBookParams& params, const DocumentLayout& layout);
    LayoutPtr findPages(const BaseReader& reader);
    void keepPages(const BaseReader& reader, LayoutPtr layout);
    std::optional<PageAnchor> findAnchor(const CEBookParams& params, const std::string& name);

    std::mutex cacheMutex;           // guards the next seven
    std::list<CachedReader> readers; // used last first
    std::map<std::string, StoredLayout> layouts;
    std::map<std::string, std::vector<FormValue>> formValues;
    std::string currentKey;
    size_t cachedElements = 0;
    std::map<std::pair<std::string, float>, int> weights;
    std::set<std::string> beingRead;
    std::condition_variable hasRead;

    // Held by whoever lays a document out. Taken before its type sizes, never after them.
    std::mutex paginationMutex;

    std::atomic<int> cancellations = 0; // see Cancelling

    std::mutex runningMutex; // guards the next two
    DocumentLayout* runningLayout = nullptr;
    bool closed = false;

    std::atomic<TextEncoding> txtEncoding = TextEncoding::Unreadable;
};

}

#pragma once

#include "engine/entry/CClickResult.h"
#include "engine/entry/CInterface.h"
#include "engine/epub/EpubPackage.h"
#include "engine/layout/BasePage.h"

#include <atomic>
#include <string>
#include <utility>
#include <vector>

namespace engine {

struct GalleryPicture {
    std::string source;
    std::string description;
    Rect place;
};

// EPUB books and comics. One book is open at a time.
class CEpubInterface : public CInterface {
public:
    static CEpubInterface& getInstance();

    // Opens the book; one that was open before is closed.
    bool loadEpubContext(const CEBookParams& params);

    // The open book. Its content files come in reading order.
    std::vector<std::string> getHtmlFileList();
    Outline getNavOutlines();
    Rendition onlySupportLandscape();
    bool isTTSSupported();
    bool isBig5Supported();
    std::string getBookModVersion();
    std::string getReadPlanWeight();
    // Empty when the book has none.
    std::string getBookCover();
    // Any book; the open one stays as it is.
    std::u16string getBookName(const std::string& path);
    bool isCartoon(const std::string& path);
    bool saveFileToDisk(const std::string& path, const std::string& destination);

    // The page where a label with this id begins; -1 when there is none.
    int getPageIndexByAnchor(const CEBookParams& params, const std::string& anchor);
    // A comic's chapter is a list of pictures, one a page.
    std::vector<ImageRecord> getCartoonPageList(const CEBookParams& params);
    int getCartoonPageIndexByAnchor(const CEBookParams& params, const std::string& anchor);

    // False when nothing is there. A tap also changes the form control that it hits.
    bool clickOnPage(const CEBookParams& params, Point point, CClickResult& result);

    // What lies on a page besides text. False or empty when there is no such page; the records name no
    // labels.
    Rect getGalleryScrollRect(const CEBookParams& params);
    Rect getGalleryIndicatorRect(const CEBookParams& params);
    bool hasTextInGallery(const CEBookParams& params);
    std::vector<GalleryPicture> getGalleryPictures(const CEBookParams& params);
    bool getInteractiveBlocks(const CEBookParams& params, std::vector<InteractiveBlock>& blocks);
    bool getVideoInfos(const CEBookParams& params, std::vector<VideoRecord>& videos);
    bool getGifInfos(const CEBookParams& params, std::vector<AnimatedImageRecord>& pictures);
    std::vector<AnswerCover> getCoverRects(const CEBookParams& params);
    // Covers an answer or shows it, from the next drawing on.
    void changeCoverRectState(const CEBookParams& params, int index);

    // Reading progress. A position is a content file and an element in it. A character counts 1, a picture by
    // its area times the factor. A total below 1 stands for the book's own.
    int calcHtmlWeightedCounts(BookType type, float imageFactor);
    // The share of the book between two positions.
    float calcReadRate(int startFile, int startElement, int endFile, int endElement, int total, BookType type,
                       float imageFactor);
    // Where one is after reading a share of the book from a position on.
    int calcEndElementIndexByReadRate(int startFile, int startElement, int total, int& endFile,
                                      int& endElement, BookType type, float rate, float imageFactor);
    // What comes before an element of a file; the whole file for -1.
    int convertIndexToWeightedIndex(const CEBookParams& params, int elementIndex, float imageFactor);

private:
    CEpubInterface() = default;

    int knownTotal(int total, BookType type, float imageFactor);

    std::atomic<int> weightedTotal = 0;
};

}

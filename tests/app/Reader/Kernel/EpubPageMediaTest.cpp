/*
 * Checks the parts of a page that the screen handles apart from the text: galleries, videos,
 * moving pictures, covered answers and blocks of code. Each test draws a book of one page, which
 * fills the flags with what the page holds, and then asks the kernel for the details of that part.
 * The last test measures reading progress by the weight of the text.
 */
#include "app/Services/OpenBooks/Kernel/ZQEpubKernel.h"
#include "tests/app/Reader/Kernel/Books.h"

using engine::test::EpubBuilder;

namespace {

struct EpubPageMediaTest : Books {
    Ref<ZQEpubKernel> kernel;
    Ref<ZQOutline> outline;
    // Written by each drawing, with one bit for each kind of part found on the page.
    int flags = 0;

    // A book of one page, drawn once.
    QImage draw(const std::string& body) {
        // Both pictures go into each book, whether or not the body names them.
        EpubBuilder book;
        book.file("a.png", "image/png", picture(300, 200)).file("moving.gif", "image/gif", movingPicture());
        kernel = open<ZQEpubKernel>("media.epub", book.page("one.xhtml", body).archive());
        outline = kernel->outlines().value(0);
        return redraw();
    }
    QImage redraw() { return kernel->imageOfPageNumber(0, 0, &flags); }

    // One pixel, twice.
    static std::string movingPicture() {
        // The lengths are given because the bytes contain zeros, at which a plain C string would
        // end.
        const std::string header("GIF89a\x90\x01\x90\x01\x80\x00\x00\xff\xff\xff\x00\x00\x00", 19);
        const std::string frame("\x2c\x00\x00\x00\x00\x01\x00\x01\x00\x00\x02\x02\x44\x01\x00", 15);
        return header + frame + frame + ";";
    }
};

TEST_F(EpubPageMediaTest, Galleries) {
    draw("<div class='zq-gallery'><div><img src='a.png'/><p>one</p></div><div><img "
         "src='none.png'/><p>two</p></div></div>");
    EXPECT_TRUE(flags & ZQPageModelProtocol::Gallery);
    const ZQGalleryInfo gallery = kernel->getGalleryInfoWithOutline(outline, 0);
    // Both pictures count, though the second file doesn't exist. Places, pictures and captions go
    // by the same index, which would shift if the missing one were dropped.
    EXPECT_EQ(gallery.imageCount, 2);
    ASSERT_EQ(gallery.images.size(), 2);
    EXPECT_TRUE(gallery.images[1].isNull()) << "the missing one keeps its place";
    EXPECT_TRUE(gallery.hasText);
    EXPECT_GT(gallery.scrollRect.width(), 100);
    EXPECT_LE(gallery.scrollRect.right(), 200) << "in points";
    EXPECT_GE(gallery.places[0].top(), gallery.scrollRect.top());
    EXPECT_NEAR(gallery.places[0].center().x(), gallery.scrollRect.center().x(), 1);
    EXPECT_LT(gallery.places[0].bottom(), gallery.scrollRect.bottom() - 10) << "above its caption";
}

TEST_F(EpubPageMediaTest, Videos) {
    draw("<p>a</p><video src='film.mp4' poster='a.png' controls='controls' loop='loop'></video>");
    EXPECT_TRUE(flags & ZQPageModelProtocol::Video);
    const auto videos = kernel->getVideoInfo(outline, 0);
    ASSERT_EQ(videos.size(), 1);
    EXPECT_TRUE(videos[0].isControl);
    EXPECT_TRUE(videos[0].isLoop);
    // The tag names controls and loop but not autoplay, so an attribute left out reads as false.
    EXPECT_FALSE(videos[0].isAutoPlay);
    EXPECT_TRUE(videos[0].videoFile.endsWith("film.mp4"));
    // The path of the poster can be handed straight back to the kernel to get the picture.
    EXPECT_FALSE(kernel->imageWithFilePath(videos[0].postImage).isNull());
    EXPECT_TRUE(kernel->getGifInfosWithOutline(outline, 0).isEmpty());
}

TEST_F(EpubPageMediaTest, MovingPictures) {
    draw("<p><img src='moving.gif'/></p>");
    EXPECT_TRUE(flags & ZQPageModelProtocol::AnimatedPicture);
    const auto gifs = kernel->getGifInfosWithOutline(outline, 0);
    ASSERT_EQ(gifs.size(), 1);
    // The bytes come out as they went in, since a decoded still would have lost the movement.
    EXPECT_EQ(gifs[0].gifData.toStdString(), movingPicture());
}

TEST_F(EpubPageMediaTest, AnswersAreCoveredUntilTouched) {
    draw("<p class='TagBoxP'><span class='AnsTag'>Answer:</span> forty-two</p>");
    EXPECT_TRUE(flags & ZQPageModelProtocol::AnswerCovers);
    auto covers = kernel->getCoverRects(outline, 0);
    ASSERT_EQ(covers.size(), 1);
    EXPECT_TRUE(covers[0].isCovered);
    EXPECT_EQ(covers[0].coverRects.size(), 1);
    kernel->changeCoverRectState(outline, 0, 0);
    // The kernel keeps the state, so the covers are asked for again; the list taken before the
    // touch isn't expected to follow.
    EXPECT_FALSE(kernel->getCoverRects(outline, 0)[0].isCovered);
}

TEST_F(EpubPageMediaTest, LongCodeOpensAsAPicture) {
    // One line of 300 characters without a break, where the style has 20 to a line.
    draw("<pre class='zq-codeActive'>" + std::string(300, 'x') + "</pre>");
    EXPECT_TRUE(flags & ZQPageModelProtocol::CodeBlock);
    const auto blocks = kernel->getInteractiveBlocksWithOutline(outline, 0);
    ASSERT_EQ(blocks.size(), 1);
    EXPECT_FALSE(blocks[0].iconRect.isEmpty());
    EXPECT_TRUE(hasInk(kernel->renderInteractiveBlockWithOutline(outline, 0, 0)));
    // There is one block, at 0, so 1 gives a null image.
    EXPECT_TRUE(kernel->renderInteractiveBlockWithOutline(outline, 0, 1).isNull());
}

TEST_F(EpubPageMediaTest, ProgressIsMeasuredInText) {
    draw(paragraphs(40));
    // The index -1 asks for the weight of the whole file, while 0 has no text before it and gives
    // 0.
    const int total = kernel->convertIndexToWeightedIndex(outline, -1, 2);
    EXPECT_GT(total, 1000);
    EXPECT_EQ(kernel->convertIndexToWeightedIndex(outline, 0, 2), 0);
    int file = -1, element = -1;
    kernel->calcEndElementIndexByReadRate(0, 0, 0.5f, 0, 2, file, element);
    EXPECT_EQ(file, 0);
    // Goes half a file on from the start and then measures the way back. A place is a whole
    // element, so the rate comes near 0.5 and needn't be exact.
    EXPECT_NEAR(kernel->calcReadRate(0, 0, file, element, 0, 2), 0.5, 0.01);
}

}

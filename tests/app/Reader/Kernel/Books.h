/*
 * Writes small books to a temporary folder, opens them through the kernel factory and offers the
 * steps that several tests need. The constructor sets the default page style before a test can
 * open a kernel. From there open() gives a kernel, count() lays out the whole book, page()
 * describes one page of it and placeOf() turns a text into a point to tap on that page. Files stay
 * in the fixture's folder, so a book can be opened again by its path.
 */
#pragma once

#include "app/Services/OpenBooks/Kernel/ZQKernel.h"
#include "tests/app/support/AppTest.h"
#include "tests/engine/support/EpubBuilder.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <QBuffer>

// Small books on a small page, opened as the application opens them.
struct Books : AppTest {
    engine::test::TemporaryFolder folder;

    Books() { ZQKernel::setDefaultPageStyle(styleWithCharacters(20)); }

    // The sizes have to agree: 400 by 600 less 20 on each side leaves 360 by 560. Only the
    // characters in a line vary, and fewer of them make larger type and more pages.
    static Ref<ZQPageStyle> styleWithCharacters(int count) {
        return ZQPageStyle::pageStyleUsingBlock([count](ZQPageStyle& style) {
            style.screenSize = QSizeF(400, 600);
            style.margine = UIEdgeInsets(20, 20, 20, 20);
            style.pageSize = QSizeF(360, 560);
            style.numberOfCharsOneLine = count;
            style.verticalSpaceFactor = 1;
            style.backgroundColor = Qt::white;
            style.foregroundColor = Qt::black;
        });
    }

    QString write(const std::string& name, std::string_view content) const {
        return QString::fromStdString(folder.write(name, content));
    }

    // As the kind that the factory is expected to choose.
    template <typename Kernel = ZQKernel>
    static Ref<Kernel> open(const QString& path) {
        const Ref<ZQKernel> opened = ZQKernel::kernelByLoadingDocumentPath(path);
        // The cast gives null for another kind of kernel. The check below reports that but doesn't
        // end the test, and null goes back to the caller.
        const Ref<Kernel> kernel = qobject_cast<Kernel*>(opened.get());
        EXPECT_TRUE(kernel) << path.toStdString();
        return kernel;
    }
    template <typename Kernel = ZQKernel>
    Ref<Kernel> open(const std::string& name, std::string_view content) const {
        return open<Kernel>(write(name, content));
    }

    // The file of a picture in one colour.
    static std::string picture(int width, int height, const QColor& color = Qt::red) {
        QByteArray png;
        QBuffer buffer(&png);
        QImage image(width, height, QImage::Format_RGB32);
        image.fill(color);
        // The buffer needn't be opened first, as QImage opens it for writing.
        image.save(&buffer, "PNG");
        return png.toStdString();
    }

    // Each paragraph has its number, from 1, and the word "story" once, which the searches count
    // on.
    static std::string paragraphs(int count) {
        std::string text;
        for (int i = 1; i <= count; ++i)
            text += "<p>Paragraph " + std::to_string(i) + " tells a little more of the same long story.</p>";
        return text;
    }

    struct Counted {
        bool finished = false;
        // -1 means that no answer has come yet; count() waits for it to change.
        int pages = -1;
    };
    // Counts the whole book and waits for it.
    static Counted count(ZQKernel& kernel) {
        Counted counted;
        kernel.getTotalPageCountWithCompletion([&](bool finished, int pages) {
            counted = {finished, pages};
        });
        EXPECT_TRUE(waitUntil([&] { return counted.pages != -1; }));
        return counted;
    }

    // A page as the screens hand it to the kernel.
    static Ref<ZQPageModelProtocol> page(ZQKernel& kernel, int chapter, int number) {
        const auto page = make<ZQPageModelProtocol>();
        page->outline = kernel.outlines().value(chapter);
        page->pageNumber = number;
        EXPECT_TRUE(
            kernel.getPageStartIndex(page->startElementIndex, page->endElementIndex, number, page->outline));
        return page;
    }

    // The middle of what a text covers on a page, in points.
    static QPointF placeOf(const QString& text, ZQKernel& kernel, const ZQPageModelProtocol& page) {
        // Stays at (-1, -1) if the text isn't found or its first hit isn't on this page.
        QPointF place(-1, -1);
        kernel.searchTextWithOutline(
            page.outline, text, [&](NSRange, NSRange hit, const QString&, bool& stop) {
                // The end of a hit lies one past its last element, hence the 1 taken off: a hit of
                // 5 elements at 10 runs from 10 to 14.
                const auto rects = kernel.selectedRectsOnPage(page, int(hit.location), int(hit.end() - 1));
                if (!rects.isEmpty()) place = rects.first().center();
                // One hit is enough, so "Paragraph 1" means the first place where these characters
                // stand.
                stop = true;
            });
        return place;
    }

    static bool hasInk(const QImage& image) {
        // The corner is taken for the colour of the paper, so the background must be of one
        // colour; a pattern would count as ink. A null image has no pixels to compare and gives
        // false.
        const QRgb paper = image.pixel(0, 0);
        for (int y = 0; y < image.height(); ++y)
            for (int x = 0; x < image.width(); ++x)
                if (image.pixel(x, y) != paper) return true;
        return false;
    }
};

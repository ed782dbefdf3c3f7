// The sampler of tests/engine/books: every kind of drawing and form control. Its pages are written as
// pictures into build/pictures, and the book with them.
#include "engine/entry/BookCache.h"
#include "engine/entry/CInterfaceImpl.h"
#include "engine/layout/BasePage.h"
#include "tests/core/BuildFolder.h"
#include "tests/engine/entry/OpenBook.h"

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

namespace engine::test {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;

// Packs the folder of sources into a book anew for each test, so that the tests follow its files
// as they are now.
class Sampler : public OpenBook {
protected:
    Sampler() {
        // The folder may be a link: canonical follows it into the source tree, where the tests lie
        // beside the resources, and throws if it is missing.
        const fs::path resources = fs::canonical(programFolder() / "resources");
        Application::getInstance().setResourceFolder(resources.string());
        ZipWriter zip;
        const fs::path sources = resources.parent_path() / "tests/engine/books/sampler";
        for (const auto& file : fs::recursive_directory_iterator(sources)) {
            if (!file.is_regular_file()) continue;
            std::stringstream content;
            content << std::ifstream(file.path(), std::ios::binary).rdbuf();
            // Names are relative to the folder of the sampler: sampler/a/b is entered as a/b, so
            // the archive gets no extra folder on top.
            zip.add(file.path().lexically_relative(sources).string(), content.str());
        }
        const std::string archive = zip.finish();
        std::ofstream(buildFolder("pictures").toStdString() + "/sampler.epub", std::ios::binary) << archive;
        path = folder.write("sampler.epub", archive);
        EXPECT_TRUE(engine.loadEpubContext({path, BookType::Epub}));
    }
    // The resource folder is set in the one Application that getInstance gives to every test, so
    // it must not outlast this one.
    ~Sampler() override { Application::getInstance().setResourceFolder({}); }

    static fs::path programFolder() { return fs::read_symlink("/proc/self/exe").parent_path(); }

    void drawAs(const std::string& name, const CEBookParams& params) {
        EXPECT_EQ(draw(params), 0);
        image.save(pictureFile(QString::fromStdString(name)));
    }
    static Rect placeOf(const CEBookParams& params, int element) {
        return CInterfaceImpl(params).getElementRect(element);
    }
    CClickResult tap(const CEBookParams& params, int element) {
        const Rect place = placeOf(params, element);
        CClickResult result;
        EXPECT_TRUE(engine.clickOnPage(
            params, {(place.left + place.right) / 2, (place.top + place.bottom) / 2}, result));
        return result;
    }
    // The control in front of a word, or behind it.
    int findControl(const CEBookParams& params, const std::string& text, int step) {
        // Steps over characters until an element is no text, with 1 going behind the word and -1
        // in front of it. The loop also ends where there is no element, and then the index
        // returned names none.
        auto reader = Application::getInstance().getBookCache()->getReader(params);
        int index = find(params, text);
        while (reader->getElement(index) && reader->getElement(index)->isText())
            index += step;
        return index;
    }
};

TEST_F(Sampler, ShowsItsCoverLikeAnyOther) {
    drawAs("sampler-cover", page(0, 0));
    EXPECT_EQ(tap(page(0, 0), 0).type, ClickFrontCover);
    EXPECT_EQ(image.pixel(200, 10), 0xFF000000); // around the picture
    // The left edge halfway down belongs to the picture: it takes the full width and leaves black
    // above.
    EXPECT_NE(image.pixel(5, 300), 0xFF000000);
}

TEST_F(Sampler, DrawsEveryShape) {
    drawAs("sampler-drawings", page(0, 1));
    // The four characters take one index each, so the drawing is the element right behind them.
    const int drawing = find(page(0, 1), "多边形。") + 4;
    const Rect place = placeOf(page(0, 1), drawing);
    EXPECT_EQ(place.width(), 360);
    EXPECT_EQ(place.height(), 198); // shrunk with its width
    EXPECT_EQ(tap(page(0, 1), drawing).type, ClickNothing);
    // Blended edges can add many more shades, so the test asks whether each colour occurs and not
    // which ones there are.
    std::set<QRgb> colours;
    for (int y = 0; y < 600; ++y)
        for (int x = 0; x < 400; ++x)
            colours.insert(image.pixel(x, y));
    // One of each shape.
    for (QRgb colour : {0xFF2D6A9F, 0xFFC0392B, 0xFFF0B429, 0xFF3C9D6E, 0xFF888888, 0xFF7D3C98, 0xFFDCEAF5})
        EXPECT_TRUE(colours.contains(colour)) << std::hex << colour;
}

TEST_F(Sampler, JudgesItsQuizAndKeepsTheAnswers) {
    const CEBookParams quiz = page(0, 2);
    EXPECT_EQ(tap(quiz, findControl(quiz, "作者是谁", 1)).type, ClickTextInput);
    auto press = [&](const std::string& label) {
        std::vector<std::string> texts;
        for (const CFormFieldResult& field : tap(quiz, findControl(quiz, label, 1)).formResults)
            texts.push_back(field.name + ": " + field.scriptText1);
        return texts;
    };
    // Nothing has been typed or chosen yet: poet counts as right from the start, the other two
    // after the taps below.
    EXPECT_THAT(press("对答案"), ElementsAre("poet: 答对了", "season: 再想一想", "fruits: 再想一想"));
    EXPECT_EQ(tap(quiz, findControl(quiz, "春", -1)).type, ClickChoice);
    EXPECT_EQ(tap(quiz, findControl(quiz, "苹果", -1)).type, ClickChoice);
    EXPECT_THAT(press("交卷"), ElementsAre("poet: 答对了", "season: 答对了", "fruits: 答对了"));
    drawAs("sampler-quiz", quiz);

    // The flag goes on a copy, since the controls are still looked up with the params of the quiz
    // that was tapped.
    CEBookParams again = quiz;
    again.setNoCache(true);
    auto readAgain = Application::getInstance().getBookCache()->getReader(again);
    auto isChecked = [&](const std::string& text) {
        // Compares an index found through one reader with the values of another, which works as
        // both number the elements of the page alike. A word without a value counts as not
        // checked.
        for (const FormValue& value : readAgain->getFormValues())
            if (value.elementIndex == findControl(quiz, text, -1)) return value.isChecked;
        return false;
    };
    EXPECT_TRUE(isChecked("春"));
    EXPECT_TRUE(isChecked("苹果"));
    EXPECT_FALSE(isChecked("秋"));
}

}
}

/*
 * Runs documents through XMLReader and compares the events it reports, which Recorder writes back
 * as markup in one string. In HTML mode the reader repairs bad pages, and the tables show the
 * balanced tags that result; otherwise it stops at the first error. Fragments are often wrapped in
 * a body on both sides of the comparison. The fixture captures the log, so that tests can also
 * check whether a problem was reported.
 */
#include "engine/xml/XMLReader.h"

#include "engine/files/ZLInputMemStream.h"
#include "engine/text/CodeConverter.h"
#include "tests/engine/support/LogCapture.h"

#include <gmock/gmock.h>

namespace engine::test {
namespace {

using testing::HasSubstr;

/// Writes down what a reader is told: "<p>", "</p>" and the text between.
class Recorder : public XMLReader {
public:
    // No tag can be called "-", so by default nothing interrupts the reading.
    explicit Recorder(bool htmlMode, std::string stopAt = "-") : stopAt(std::move(stopAt)) {
        setHtmlMode(htmlMode);
    }

    // Starts with empty events, so one recorder can read many documents in turn. The result code
    // is dropped; tests that need it call `parseBuffer` or `readFile` directly.
    std::string read(std::string_view document) {
        events.clear();
        ZLInputMemStream stream(document);
        readStream(&stream);
        return events;
    }

    std::string events;

protected:
    void onStartTag(const char* tag, const char** attributes) override {
        events.append("<").append(tag);
        // Names and values alternate up to a null name. Values are written without quotes or
        // escapes, so `<a t='>'>` shows up as `<a t=>>`.
        for (; attributes[0]; attributes += 2)
            events.append(" ").append(attributes[0]).append("=").append(attributes[1]);
        events += ">";
        // The tag is written down first, so the one that stops the reader is still among the
        // events.
        if (tag == stopAt) interrupt();
    }
    void onEndTag(const char* tag) override { events.append("</").append(tag).append(">"); }
    void onText(const char* text, std::size_t length) override { events.append(text, length); }

private:
    std::string stopAt;
};

class XMLReaderTest : public testing::Test {
protected:
    // A new one for each test, as gtest builds the fixture anew.
    LogCapture log;
};

TEST_F(XMLReaderTest, BalancesTheTagsOfHtmlPages) {
    // An end tag that matches nothing open is dropped, and elements still open are closed with
    // their parent. The end is reported in the spelling of the start, so `<P>x</p>` gives `</P>`.
    // Text in CDATA isn't decoded.
    const std::pair<const char*, const char*> cases[] = {
        {"<p>a<br>b</p>", "<p>a<br>b</br></p>"},
        {"<p><img><span/></p>", "<p><img><span></span></img></p>"},
        {"<p><img><b>x</b></p>", "<p><img></img><b>x</b></p>"},
        {"<html><body><div><b>x</div></p>y</body></html>", "<html><body><div><b>x</b></div>y</body></html>"},
        {"<html><div><P>x</p>y</div>z</html>", "<html><div><P>x</P>y</div>z</html>"},
        {"<html><body>x</html>", "<html><body>x</body></html>"},
        {"<html>x</html></body>", "<html>x</html>"},
        {"<p>a < b & c &amp; d</p>", "<p>a < b & c & d</p>"},
        {"<body>a</p><b>c", "<body>a<b>c</b></body>"},
        {"<p><!-- </b> & --><![CDATA[</b>&nbsp;]]></p>", "<p></b>&nbsp;</p>"},
        {"<a t='>'><i></i></a>", "<a t=>><i></i></a>"},
    };
    // One recorder reads all the cases, so anything a page leaves behind in the reader would spoil
    // the next.
    Recorder page(true);
    for (const auto& [document, events] : cases)
        EXPECT_EQ(page.read(document), events) << document;
    // Repairs aren't reported as errors.
    EXPECT_EQ(log.text(), "");
}

TEST_F(XMLReaderTest, WrongEndTagsReachNoFurtherThanTheyMean) {
    // Formatting that is cut off by another end tag is opened again behind it: in `<i>x <b>y</i>
    // z</b>` the bold part is split in two. It carries on into later paragraphs when its own end
    // tag still comes, as in `<p><i>x</p> <p>y</p> <p>z</i>!</p>`; in `<p><b>x</p><p>y</p>` none
    // comes, so the second paragraph isn't bold. It doesn't pass from one table cell to the next.
    const std::pair<const char*, const char*> cases[] = {
        {"<b><i>x</b></i>y", "<b><i>x</i></b>y"},
        {"<p><span>x</p>y", "<p><span>x</span></p>y"},
        {"<h1>x</h2>y", "<h1>x</h1>y"},
        {"<a t=1><h2>x</a>y</h2>z", "<h2><a t=1>x</a>y</h2>z"},
        {"<b><i><p>x</i> y</b> z</p>", "<p><b><i>x</i> y</b> z</p>"},
        {"<b><p>x</p></b>y", "<b><p>x</p></b>y"},
        {"<div>x</b></div>y", "<div>x</div>y"},
        {"<ul><li>x<ul><li>y</li></li></ul></li></ul>", "<ul><li>x<ul><li>y</li></ul></li></ul>"},
        {"<div><table><td>x</div></td></table>y</div>", "<div><table><tr><td>x</td></tr></table>y</div>"},
        {"<b><p>x<p>y</b><p>z", "<p><b>x</b></p><p><b>y</b></p><p>z</p>"},
        {"<i>x <b>y</i> z</b>!", "<i>x <b>y</b></i><b> z</b>!"},
        {"<i><a id=t></i></a>x", "<i><a id=t></a></i>x"},
        {"<p>w<i>x</p><h2>y</h2>z</i>!", "<p>w<i>x</i></p><h2><i>y</i></h2><i>z</i>!"},
        {"<p>w<ul><li>x</p>y</ul>z", "<p>w<ul><li>xy</li></ul></p>z"},
        {"w<b>x<p>y</b> z", "w<b>x</b><p><b>y</b> z</p>"},
        {"<p>w<b>x<p>y</b> z", "<p>w<b>x</b></p><p><b>y</b> z</p>"},
        {"<p><i>x</p> <p>y</p> <p>z</i>!</p>", "<p><i>x</i></p> <p><i>y</i></p> <p><i>z</i>!</p>"},
        {"<p><b>x</p><p>y</p>", "<p><b>x</b></p><p>y</p>"},
        {"<i><p>w<b></p></i><p>x</b>y</p>", "<i><p>w</p></i><p><b>x</b>y</p>"},
        {"<p><a id=t></p></a><p>y</p>", "<p><a id=t></a></p><p>y</p>"},
        {"<table><td><b>x<td>y</b></table>", "<table><tr><td><b>x</b></td><td>y</td></tr></table>"},
    };
    Recorder page(true);
    for (const auto& [body, events] : cases)
        EXPECT_EQ(page.read("<body>" + std::string(body) + "</body>"),
                  "<body>" + std::string(events) + "</body>")
            << body;
}

TEST_F(XMLReaderTest, ATagMeansInEachPlaceWhatItMeansThere) {
    // The same tag is repeated in places that treat it differently, so a result remembered from
    // its first use would be wrong at the next. Attribute names turn to lower case in the page but
    // keep their case inside `svg`, and directly in a table the element gets a row and a cell
    // around it.
    const std::pair<const char*, const char*> cases[] = {
        {"<q A=1>x</q><q A=1/><q A=1>y</q>", "<q a=1>x</q><q a=1></q><q a=1>y</q>"},
        {"<q A='1'/><svg><q A='1'/><q A='1'/></svg><q A='1'/>",
         "<q a=1></q><svg><q A=1></q><q A=1></q></svg><q a=1></q>"},
        {"<q>x</q><table><q>y</q><tr><td><q>z</q></table>",
         "<q>x</q><table><tr><td colspan=all><q>y</q></td></tr><tr><td><q>z</q></td></tr></table>"},
        {"<q t='>'>x</q><q t='>'>y</q>", "<q t=>>x</q><q t=>>y</q>"},
        {"<q>x</q><br><q>y</q>", "<q>x</q><br></br><q>y</q>"},
        {"<q t='&lt;'/><q t='&lt;'/>", "<q t=<></q><q t=<></q>"},
    };
    Recorder page(true);
    for (const auto& [body, events] : cases)
        EXPECT_EQ(page.read("<html><body>" + std::string(body) + "</body></html>"),
                  "<html><body>" + std::string(events) + "</body></html>")
            << body;
}

TEST_F(XMLReaderTest, ElementsEndWhereTheNextBegins) {
    // A paragraph ends at the next one if its end tag is missing, but stays around it if both end
    // tags are there. An item of an inner list doesn't end the outer item, and a heading without
    // an end tag closes before a paragraph while one with an end tag keeps it.
    const std::pair<const char*, const char*> cases[] = {
        {"<p>a<b>b<p>c", "<p>a<b>b</b></p><p>c</p>"},
        {"<p>a<div><p>b</div>", "<p>a<div><p>b</p></div></p>"},
        {"<ul><li>a<ul><li>b</ul><li>c</ul>", "<ul><li>a<ul><li>b</li></ul></li><li>c</li></ul>"},
        {"<dl><dt>a<dd>b<dt>c</dl>", "<dl><dt>a</dt><dd>b</dd><dt>c</dt></dl>"},
        {"<table><tr><th>a<td>b<tr><td>c</table>",
         "<table><tr><th>a</th><td>b</td></tr><tr><td>c</td></tr></table>"},
        {"<p>as<p>written</p></p>", "<p>as<p>written</p></p>"},
        {"<h1>a<p>b</p><h2>c</h2><p>d</p>", "<h1>a</h1><p>b</p><h2>c</h2><p>d</p>"},
        {"<h1><p>a</p></h1><h1>b", "<h1><p>a</p></h1><h1>b</h1>"},
        {"<table><thead><tr><th>a<tbody><tr><td>b</table>",
         "<table><thead><tr><th>a</th></tr></thead><tbody><tr><td>b</td></tr></tbody></table>"},
    };
    Recorder page(true);
    for (const auto& [body, events] : cases)
        EXPECT_EQ(page.read("<body>" + std::string(body) + "</body>"),
                  "<body>" + std::string(events) + "</body>")
            << body;
}

TEST_F(XMLReaderTest, AllTextOfTablesStandsInCells) {
    // Cells without a row get one, and stray text or blocks get a cell; a block before the first
    // row spans all columns. A blank between rows stays where it is. If the table is never closed,
    // paragraphs after its last row end it instead of becoming cells.
    const std::pair<const char*, const char*> cases[] = {
        {"<table><td>a</td><td>b</td></tr><tr><td>c</td></tr></table>",
         "<table><tr><td>a</td><td>b</td></tr><tr><td>c</td></tr></table>"},
        {"<div><table><div><tr><font><td>a</td></font></tr></div></table>b</div>",
         "<div><table><div></div><tr><font></font><td>a</td></tr></table>b</div>"},
        {"<table><tr>a <b>b</b><td>c</td></tr>&nbsp;<tr><td>d</td></tr></table>",
         "<table><tr><td>a <b>b</b></td><td>c</td></tr>\u00A0<tr><td>d</td></tr></table>"},
        {"<table><p>a</p><td>b</td></table>",
         "<table><tr><td colspan=all><p>a</p></td></tr><tr><td>b</td></tr></table>"},
        {"<table><tr><td>a</td></tr><p>b</p><p>c</p>", "<table><tr><td>a</td></tr></table><p>b</p><p>c</p>"},
        {"<table><tr><td>a</td></tr><table><tr><td>b</td></tr></table>c",
         "<table><tr><td>a</td></tr></table><table><tr><td>b</td></tr></table>c"},
    };
    Recorder page(true);
    for (const auto& [body, events] : cases)
        EXPECT_EQ(page.read("<body>" + std::string(body) + "</body>"),
                  "<body>" + std::string(events) + "</body>")
            << body;
}

TEST_F(XMLReaderTest, LosesNoTextOfSloppyPages) {
    // Of attributes with the same name the first wins, and one without a value gets its name as
    // value. A quote that never closes becomes part of the value, so the text behind the tag
    // survives. `&nbspa` is decoded in text, but `&copy=2` in a link stays, as it is a parameter
    // there. Damaged bytes become U+FFFD, while control characters and references to 0 or FFFF
    // vanish. What can't be a tag, such as `<注>`, stays as text.
    const std::pair<std::string, std::string> cases[] = {
        {"<p a=1 b=x/y c='2' checked>t</p>", "<p a=1 b=x/y c=2 checked=checked>t</p>"},
        {"<p a='1' b='2' a='3'>t</p>", "<p a=1 b=2>t</p>"},
        {"<P ID=Top id=2 HIDDEN><svg viewBox='1'></svg></P>",
         "<P id=Top hidden=hidden><svg viewBox=1></svg></P>"},
        {"<p a='1'b='<&' = \"' @c=2>t</p>", "<p a=1 b=<&>t</p>"},
        {"<div><p a='x>t</p><p b='y'>u</p></div>", "<div><p a='x>t</p><p b=y>u</p></div>"},
        {"<html a='x''><p b=''y' c='z'>t</p></html>", "<html a=x><p b= y=y c=z>t</p></html>"},
        {"<html a='x><br b='y'/><p c='z'>t</p></html>", "<html a=x><br b= y=y><p c=z>t</p></html>"},
        {"<p>a\xFF\x01中\xE4\xB8</p>", "<p>a\uFFFD中\uFFFD</p>"},
        {"<p>&#0;&#xFFFF;a]]>b</p >", "<p>a]]>b</p>"},
        {"<p>&nbspa &copy 1&#20013二;&#147b&eacutet&eacute &AMP; &amp c</p>",
         "<p>\u00A0a © 1中二;“bété & & c</p>"},
        {"<a href='?a=1&copy=2&b'>R&D &notes &copyist; &ltd</a>",
         "<a href=?a=1&copy=2&b>R&D &notes &copyist; &ltd</a>"},
        {"words <b>only</b>", "<body>words <b>only</b></body>"},
        {"<p>写信给<me@velmora.example>或<注></p>", "<p>写信给<me@velmora.example>或<注></p>"},
        {"<!doctype html><html><!-- a -- b --><?x?>t<!-- u</html>", "<html>t u</html>"},
        {"<!DOCTYPE html PUBLIC \"-//W3C//DTD XHTML 1.1//EN\"><p>t</p>", "<p>t</p>"},
        {"<html><script>if (a<b && c) '<p>'</script>t</html>",
         "<html><script>if (a<b && c) '<p>'</script>t</html>"},
    };
    Recorder page(true);
    for (const auto& [document, events] : cases)
        EXPECT_EQ(page.read(document), events) << document;
    EXPECT_EQ(log.text(), "");
}

// They have a parser of their own.
TEST_F(XMLReaderTest, ReadsSoundPagesAsAnyDocument) {
    // Only the two modes are compared with each other, so a mistake that both make would go
    // unnoticed. The documents cover line ends, which XML turns into a single "\n" unless they are
    // written as references, blanks within attributes and tags, and a "]]>" put together from two
    // CDATA sections.
    for (const char* document : {"<p>a\r\nb\rc\r\n\r\n&#13;&#xE9;&lt;&amp;&gt;&quot;&apos;&amp;amp;</p>",
                                 "<p\n a = 'b\r\nc\td\re' x:y=\"'&#10;&quot;'\" ><br /><i></i ></p>",
                                 "<p>a<!-- <b>&lt; -->b<![CDATA[<i>&lt;\r\n]]]]><![CDATA[>]]></p>"})
        EXPECT_EQ(Recorder(true).read(document), Recorder(false).read(document)) << document;
}

TEST_F(XMLReaderTest, ResolvesNamedEntities) {
    // XML itself knows five named entities; those of HTML must work in both modes.
    for (const bool htmlMode : {false, true}) {
        Recorder reader(htmlMode);
        EXPECT_EQ(reader.read("<p t='&eacute;'>a&nbsp;b&hellip;&#65;&lt;</p>"), "<p t=é>a\u00A0b…A<</p>");
        // A document's own declaration beats the built-in meaning, and the other names keep
        // working beside it.
        EXPECT_EQ(reader.read("<!DOCTYPE p [<!ENTITY nbsp \"own\">]><p>&nbsp;&copy;</p>"), "<p>own©</p>");
    }
    // In HTML mode an unknown name stays as it was written.
    EXPECT_EQ(Recorder(true).read("<p>&unknown;</p>"), "<p>&unknown;</p>");
}

TEST_F(XMLReaderTest, KeepsWhatStandsBeforeAnError) {
    // In strict mode no end tags are made up: the events simply stop before the mismatched one.
    EXPECT_EQ(Recorder(false).read("<a>x<b>y</a>z"), "<a>x<b>y");
    EXPECT_THAT(log.text(), HasSubstr("line 1: mismatched tag"));
    // The unfinished tag is dropped, and what is open gets closed.
    EXPECT_EQ(Recorder(true).read("<html><p>x</p><p tit"), "<html><p>x</p></html>");
    EXPECT_EQ(Recorder(false).parseBuffer("<a></b>"), XMLReader::parseFailed);
    // A document that is merely cut short counts as read, unlike one with a wrong end tag.
    EXPECT_EQ(Recorder(false).parseBuffer("<a>cut"), XMLReader::documentRead);
    EXPECT_EQ(Recorder(false).readFile("/missing"), XMLReader::noStream);
}

TEST_F(XMLReaderTest, ReadsDocumentsInTheirEncoding) {
    const std::string text = "<p>é中</p>";
    // Turns UTF-8 text into the bytes of another encoding.
    const auto in = [](const char* encoding, const std::string& document) {
        return convertEncoding("UTF-8", encoding, document);
    };
    // All of these must give the same text. The second declares UTF-16 in single bytes and has
    // blanks before its declaration, the fourth has no byte order mark, and the last names an
    // encoding that isn't a common one; so the declaration can't be taken at its word.
    const std::string documents[] = {
        "\xEF\xBB\xBF" + text,
        " \n<?xml version='1.0' encoding='utf-16'?>" + text,
        "\xFF\xFE" + in("UTF-16LE", text),
        in("UTF-16BE", "<?xml version='1.0' encoding='UTF-16'?>" + text),
        in("GBK", "<?xml version=\"1.0\" encoding=\"GB2312\"?>" + text),
        in("GBK", "<?xml version='1.0' encoding='x-chinese'?>" + text),
    };
    for (const std::string& document : documents)
        EXPECT_EQ(Recorder(false).read(document), text);
    EXPECT_EQ(Recorder(false).read("<?xml version='1.0' encoding=\"iso-8859-1\"?><p>\xE9</p>"), "<p>é</p>");
    EXPECT_EQ(Recorder(false).read("<?xml version='1.0' encoding='unicode'?><p>e</p>"), "<p>e</p>");

    // Each head is read once in the encoding it names and once in UTF-8, where its claim is wrong.
    // The text must come out right both times.
    for (const char* head : {"<meta charset=GBK>", "<META content='text/html; Charset=gb2312'/>"}) {
        for (const char* encoding : {"GBK", "UTF-8"})
            EXPECT_THAT(Recorder(true).read(in(encoding, "<html>" + std::string(head) + text)),
                        HasSubstr(text))
                << head << encoding;
    }
}

TEST_F(XMLReaderTest, StopsWhenInterrupted) {
    Recorder reader(true, "b");
    EXPECT_EQ(reader.read("<a>x<b>y</b>z</a>"), "<a>x<b>");
    // The interruption holds for one document only; the same reader then reads the next to its
    // end.
    EXPECT_EQ(reader.read("<a>x</a>"), "<a>x</a>");
    // Being interrupted isn't an error.
    EXPECT_EQ(log.text(), "");
}

TEST_F(XMLReaderTest, ReadsPagesOfNothingButMistakesInTime) {
    // The names all differ, so comparing each with those before it would take about 20 billion
    // steps. Nothing here measures time; slow reading shows as a test that doesn't finish soon.
    std::string attributes = "<html><p";
    for (int i = 0; i < 200000; ++i)
        attributes += " a" + std::to_string(i);
    EXPECT_THAT(Recorder(true).read(attributes + ">t</p></html>"), HasSubstr(">t</p>"));
    for (std::string_view mistake :
         {"<!--", "<![CDATA[", "<script>", "<style>", "<a b=\"", "<a \"", "</", "<?", "&", "]]>", "<table>",
          "<table><b>", "<table>a<tr>b", "<tr></b><i>", "<h1><p>", "<h1></h1><h1><b>", "<b><p>x</b>",
          "<p><b></p>x"}) {
        std::string page = "<html>";
        // Searching the rest of the page for an end that never comes, once per mistake, would make
        // the time grow with the square of the length.
        for (int i = 0; i < 200000; ++i)
            page += mistake;
        EXPECT_THAT(Recorder(true).read(page + "</html>"), HasSubstr("<html>")) << mistake;
    }
}

TEST_F(XMLReaderTest, DeepNestingIsBoundedButLosesNoText) {
    std::string document = "<html>";
    for (int i = 0; i < 20000; ++i)
        document += "<b>";
    document += "deep";
    // None of these end tags matches an open element, so they test the search through deep
    // nesting.
    for (int i = 0; i < 20000; ++i)
        document += "</i>";
    const std::string events = Recorder(true).read(document);
    // A pair of `<b>` and `</b>` takes 7 characters, so 20000 levels would need 140000. The limit
    // allows about 1400.
    EXPECT_LT(events.size(), 10000u);
    // The text must still stand inside the formatting that was kept.
    EXPECT_THAT(events, HasSubstr("<b>deep</b>"));
}

}
}

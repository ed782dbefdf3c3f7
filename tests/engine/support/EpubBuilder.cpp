/*
 * Collects the parts of a book as XML fragments and file contents, and puts them together only
 * when files or archive is called. The adding methods return the builder for chaining, and the
 * order of their calls is the order in the manifest and the spine. Fragments are inserted as
 * given, without escaping.
 */
#include "tests/engine/support/EpubBuilder.h"

namespace engine::test {

EpubBuilder& EpubBuilder::page(const std::string& name, std::string_view body) {
    // Must be read before the call of file, which gives the manifest item this same id and then
    // raises the count.
    const std::string id = "file" + std::to_string(fileCount);
    file(name, "application/xhtml+xml", "<html><body>" + std::string(body) + "</body></html>");
    return spineItem("<itemref idref=\"" + id + "\"/>");
}

EpubBuilder& EpubBuilder::file(const std::string& name, std::string_view mediaType, std::string_view text,
                               std::string_view attributes) {
    const bool hasId = attributes.find("id=") != std::string_view::npos;
    manifest.append("<item href=\"").append(name).append("\" media-type=\"").append(mediaType).append("\" ");
    if (!hasId) manifest += "id=\"file" + std::to_string(fileCount) + "\" ";
    manifest.append(attributes).append("/>");
    // Counts files with an id of their own too, so generated ids may skip numbers.
    ++fileCount;
    return rootFile("OEBPS/" + name, text);
}

EpubBuilder& EpubBuilder::rootFile(const std::string& path, std::string_view text) {
    content[path] = text;
    return *this;
}

EpubBuilder& EpubBuilder::metadata(std::string_view xml) {
    metadataXml += xml;
    return *this;
}

EpubBuilder& EpubBuilder::guide(std::string_view xml) {
    guideXml += xml;
    return *this;
}

EpubBuilder& EpubBuilder::spineItem(std::string_view xml) {
    spine += xml;
    return *this;
}

EpubBuilder& EpubBuilder::navigation(std::string_view xml) {
    points += xml;
    return *this;
}

const std::map<std::string, std::string>& EpubBuilder::files() {
    // emplace keeps a container that a test has set through rootFile, whereas the package and
    // navigation files are written anew on each call.
    content.emplace(
        "META-INF/container.xml",
        "<container><rootfiles><rootfile full-path=\"OEBPS/content.opf\"/></rootfiles></container>");
    content["OEBPS/content.opf"] =
        "<package unique-identifier=\"uid\"><metadata>" + metadataXml + "</metadata><manifest>" + manifest +
        "<item id=\"ncx\" href=\"toc.ncx\" media-type=\"application/x-dtbncx+xml\"/>"
        "</manifest><spine toc=\"ncx\">" +
        spine + "</spine><guide>" + guideXml + "</guide></package>";
    content["OEBPS/toc.ncx"] = "<ncx><navMap>" + points + "</navMap></ncx>";
    return content;
}

std::string EpubBuilder::archive() {
    ZipWriter zip;
    for (const auto& [path, text] : files())
        zip.add(path, text);
    return zip.finish();
}

}

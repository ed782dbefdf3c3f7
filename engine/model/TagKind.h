#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

// The tags that the engine tells apart, by the codes that callers and style code know.
// clang-format off
enum class TagKind : int8_t {
    Body = 0,
    H1, H2, H3, H4, H5, H6,
    Ul, Ol, Li,
    P,
    Hr,
    Blockquote, Address, Pre,
    Dl, Dt, Dd,
    Table, Th, Tr, Td, Caption, Thead, Tbody, Tfoot,
    Form,
    Svg,
    Div,
    Br, // the first that is no block, up to Section
    A,
    Span,
    Img,
    LabelText, // a run of text; also the answer for names that are not in the table
    Cite, Code, Dfn, Em, Kbd, Samp, Strong, Var, B, Big, I, U, Small, Sub, Sup, Tt, Del, Ins,
    Audio, Video,
    Ruby, Rt, Rp,
    Font,
    Input, Label,
    SvgRect, SvgCircle, SvgEllipse, SvgLine, SvgPolyline, SvgPolygon, SvgPath, SvgImage,
    Section, Article, Header, Footer, Aside, Nav, Main, Figure, Figcaption, Center, Details,
    Summary, // blocks again since Section
    Q,
};
// clang-format on

constexpr bool isBlockTag(TagKind kind) {
    return kind < TagKind::Br || (kind >= TagKind::Section && kind <= TagKind::Summary);
}
constexpr bool isHeadingTag(TagKind kind) { return kind >= TagKind::H1 && kind <= TagKind::H6; }
// The table itself, its caption, a row, a cell …
constexpr bool isTableTag(TagKind kind) { return kind >= TagKind::Table && kind <= TagKind::Tfoot; }
constexpr bool isCellTag(TagKind kind) { return kind == TagKind::Td || kind == TagKind::Th; }
// Holds any blocks, and says nothing of them.
constexpr bool isBoxTag(TagKind kind) {
    return kind == TagKind::Div || (kind >= TagKind::Section && kind <= TagKind::Main);
}

// Such as "em" and "span". The style may make blocks of them.
constexpr bool isTextTag(TagKind kind) {
    return kind == TagKind::A || kind == TagKind::Span || kind == TagKind::Font || kind == TagKind::Q ||
           kind == TagKind::Label || (kind >= TagKind::Cite && kind <= TagKind::Ins);
}

// Names are matched exactly; a name that is not in the table gives LabelText.
TagKind getTagKind(std::string_view name);
std::string_view getTagName(TagKind kind);

// Tags whose boundaries leave the white space around them in the text.
bool isInlineStyleTag(TagKind kind);
inline bool isInlineStyleTagName(std::string_view name) { return isInlineStyleTag(getTagKind(name)); }

}

#pragma once

namespace engine {

class CSSStyle;

// Books set margins and indents that suit a wide page. On a phone they leave the text its room: how much that
// is, is said here alone. The room is that of the box around, or of the line.
namespace WidePages {

// What the left and right edges of a box may take.
float mostEdges(const CSSStyle& box, float room);
// What the indent of a paragraph may take whose text is that wide up to its first break.
float mostIndent(float room, float text, float fontSize);
// What the edges of an inline box may take before text that is that wide.
float mostFrame(float room, float text, bool startsLine);
// Up to here neither the indent nor the edges need to know how wide the text is.
inline float usualIndent(float room) { return room / 2; }
inline float usualFrame(float room) { return room / 4; }
// Whether a picture does without its side margins.
bool dropsMargins(const CSSStyle& picture, float room);

}

}

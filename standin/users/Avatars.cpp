/*
 * Builds a portrait as SVG text when its address is asked for. The table gives the colours, hair
 * and extras for a name, and drawn stacks the layers; later elements cover earlier ones, so the
 * order of the calls is part of the picture. shape and stroke make finished elements, while disc
 * and pair give bare outlines that can be joined into one path. A name that is not in the table
 * gets a grey silhouette.
 */
#include "standin/Topic.h"

// Portraits, put together from a few shapes on a square of 120.
namespace standin {
namespace {
enum class Hair { Long, Bob, Bun, Bunches, Fringe, Parted, Curls, Receding };
// Each extra is a bit of its own, so Glasses | Collar is 1 + 8 = 9 and both can be tested with &.
// A new one needs the next power of two, 128.
enum Extra { Glasses = 1, Beard = 2, Scarf = 4, Collar = 8, Beret = 16, Earrings = 32, Cap = 64 };

struct Portrait {
    // The accent colours collar, scarf, beret, cap and earrings alike, so two of these on one
    // portrait match. Glasses have a fixed colour, and a beard takes that of the hair.
    QString ground, skin, hairColour, clothes, accent;
    Hair hair;
    int extras;
};

// The keys must equal the logins in People.cpp, from which the avatar addresses are made. The
// values follow the order of Portrait's members.
const QMap<QString, Portrait> portraits{
    {"lin", {"#F6C9B4", "#FCE3D0", "#4A302B", "#C8553D", "#FFF4E6", Hair::Long, Collar}},
    {"zhou", {"#B9D3C6", "#F2CFAF", "#2B2B33", "#35594F", "#F4F1E8", Hair::Parted, Glasses | Collar}},
    {"shen", {"#EBBFCB", "#FDE6D6", "#2A2230", "#8E3552", "#E9B949", Hair::Bun, Earrings}},
    {"gu", {"#B4C0D6", "#F5D5B8", "#30282A", "#39435C", "#9A6B43", Hair::Fringe, Cap | Scarf}},
    {"su", {"#FBE09B", "#FDE3CD", "#6B4030", "#4E9A8F", "#FFFFFF", Hair::Bunches, Collar}},
    {"chen", {"#DCCBA8", "#EFCBA9", "#F1EFEA", "#56606E", "#F4F1E8", Hair::Receding, Glasses | Beard}},
    {"ye", {"#F3CE94", "#FCE3D0", "#3B2A26", "#7A5C3E", "#C4562F", Hair::Bob, Beret | Scarf}},
    {"lu", {"#A9C9EE", "#F6D7BB", "#23283A", "#2F5DA8", "#FFD166", Hair::Curls, Glasses}},
    {"tang", {"#C9E4C0", "#FBDDC3", "#8A5236", "#EE8A6B", "#FFFFFF", Hair::Bob, Earrings}},
    {"han", {"#E6B89C", "#DFAE86", "#33261F", "#5E6B3A", "#D9822B", Hair::Parted, Beard | Scarf}},
    {"jiang", {"#C8C3E6", "#FDE8DA", "#22222E", "#F7F5F0", "#5B4F9A", Hair::Long, Glasses | Scarf}},
    {"xu", {"#A8DCDD", "#F8D9BC", "#3D2C24", "#F2B134", "#FFFFFF", Hair::Fringe, Collar}}};

QString shape(const QString& outline, const QString& colour, double opacity = 1) {
    // The first arg fills %1 and %2 in one pass, and the second takes the lowest number left, %3.
    return QString("<path d='%1' fill='%2' fill-opacity='%3'/>").arg(outline, colour).arg(opacity);
}

QString stroke(const QString& line, const QString& colour, double width) {
    // Without fill='none' SVG would fill the line's outline with black.
    return QString("<path d='%1' fill='none' stroke='%2' stroke-width='%3' stroke-linecap='round'/>")
        .arg(line, colour)
        .arg(width);
}

// Starts at the left edge and goes round in two half circles: disc(60, 50, 22) begins at 38, runs
// 44 to the right and 44 back. A single arc would end where it starts, and SVG leaves such an arc
// out.
QString disc(double x, double y, double radius) {
    return QString("M%1 %2a%3 %3 0 1 0 %4 0a%3 %3 0 1 0 -%4 0z")
        .arg(x - radius)
        .arg(y)
        .arg(radius)
        .arg(2 * radius);
}

// Mirrored about 60, the middle of the square: 10 apart means centres at 50 and 70.
QString pair(double apart, double y, double radius) {
    return disc(60 - apart, y, radius) + disc(60 + apart, y, radius);
}

// Painted before bust and face, so just what reaches beyond them is seen. Styles that lie wholly
// in front give an empty outline, which draws nothing.
QString hairBehind(Hair hair) {
    switch (hair) {
    case Hair::Long:
        return "M31 54C30 12 90 12 89 54C89 72 96 88 90 104H30C24 88 31 72 31 54z";
    case Hair::Bob:
        return "M30 56C28 13 92 13 90 56C90 66 93 76 86 83H34C27 76 30 66 30 56z";
    case Hair::Bun:
        return disc(60, 19, 12) + disc(60, 50, 27);
    case Hair::Bunches:
        return pair(30, 74, 11) + disc(60, 51, 28);
    case Hair::Curls:
        return pair(20, 44, 10) + pair(17, 32, 10) + pair(6, 26, 10);
    default:
        return {};
    }
}

// Painted over the face, so these outlines must leave eyes and mouth free. Bob and Bunches share
// one fringe and differ in what hangs behind.
QString hairInFront(Hair hair) {
    switch (hair) {
    case Hair::Long:
        return "M35 60C31 17 89 17 85 60C80 52 72 47 67 37C60 48 46 50 35 60z";
    case Hair::Bob:
    case Hair::Bunches:
        return "M35 58C30 17 90 17 85 58L81 47H72L70 40L67 47H39z";
    case Hair::Bun:
        return "M35 58C32 18 88 18 85 58C76 52 64 46 60 36C56 46 44 52 35 58z";
    case Hair::Fringe:
        return "M36 58C24 14 96 12 84 58L79 44L71 48L69 41L58 48L57 41L46 48L42 44z";
    case Hair::Parted:
        return "M36 58C29 40 34 30 42 28C52 14 96 18 84 58C81 52 80 46 78 41C66 44 54 42 46 37C41 42 39 50 "
               "36 58z";
    case Hair::Curls:
        return pair(15, 37, 8) + pair(5, 35, 8);
    case Hair::Receding:
        return "M36 60C29 44 36 26 60 26C84 26 91 44 84 60C80 52 81 43 75 37C66 33 54 33 45 37C39 43 40 52 "
               "36 60z";
    }
    return {};
}

// The clothes reach down to 121, one past the square, so that no gap shows at the lower edge. The
// neck lies over them with a faint shadow of the chin, and collar and scarf come last to cover its
// base.
QString bust(const Portrait& of) {
    QString drawing = shape("M16 121C17 99 34 91 60 91C86 91 103 99 104 121z", of.clothes) +
                      shape("M52 76H68V92C68 102 52 102 52 92z", of.skin) +
                      shape("M52 76H68V84C62 89 56 88 52 84z", "#A0522D", 0.18);
    if (of.extras & Collar)
        drawing += shape("M51 88L60 99L50 106L43 93zM69 88L60 99L70 106L77 93z", of.accent);
    if (of.extras & Scarf)
        drawing +=
            shape("M46 86C54 92 66 92 74 86L79 96C70 105 50 105 41 96zM64 98L75 97L79 121H66z", of.accent);
    return drawing;
}

QString face(const Portrait& of) {
    // The ears come first and the head covers their inner halves: they span 32 to 41 on the left,
    // and the head begins at 37.
    QString drawing = shape(pair(23.5, 60, 4.5), of.skin) +
                      shape("M37 52C37 22 83 22 83 52C83 73 73 83 60 83C47 83 37 73 37 52z", of.skin);
    // Goes in before the mouth, which would otherwise vanish under it.
    if (of.extras & Beard)
        drawing += shape("M38 62C40 80 50 88 60 88C70 88 80 80 82 62C77 74 72 76 68 76C66 79 54 79 52 76"
                         "C48 76 43 74 38 62z",
                         of.hairColour);
    return drawing + shape(pair(15, 66, 4), "#F07860", 0.25) + shape(pair(9.5, 58, 2.3), "#2E2426") +
           stroke("M46.5 52Q50 50 54 51.5M66 51.5Q70 50 73.5 52", "#5A463F", 1.3) +
           stroke("M58.5 65Q60 66.3 61.5 65", "#CF9672", 1.3) +
           stroke("M54.5 71Q60 75.5 65.5 71", "#B5483C", 1.8);
}

QString adornments(const Portrait& of) {
    QString drawing;
    // The rings around 50 and 70 have their inner edges at 57.5 and 62.5, just where the bridge
    // begins and ends. Moving or resizing the rings means changing the bridge too.
    if (of.extras & Glasses) drawing += stroke(pair(10, 58.5, 7.5) + "M57.5 57.5H62.5", "#4A3B36", 1.4);
    if (of.extras & Earrings) drawing += shape(pair(24, 67, 2.5), of.accent);
    if (of.extras & Beret)
        drawing += shape("M28 42C22 20 72 6 90 30C92 36 86 38 80 35C62 30 44 36 28 42z", of.accent);
    if (of.extras & Cap)
        drawing += shape("M32 42C30 10 90 10 88 42z", of.accent) +
                   shape("M29 44C40 32 80 32 91 44C76 41 44 41 29 44z", "#5C3D24");
    return drawing;
}

// The back hair comes before the bust so that it falls behind the shoulders, the front hair after
// the face so that it lies on the forehead, and the adornments last so that hats sit on the hair.
QString drawn(const Portrait& of) {
    return shape("M0 0H120V120H0z", of.ground) + shape(disc(60, 62, 48), "#FFFFFF", 0.28) +
           shape(hairBehind(of.hair), of.hairColour) + bust(of) + face(of) +
           shape(hairInFront(of.hair), of.hairColour) + adornments(of);
}

QString silhouette() {
    return shape("M0 0H120V120H0z", "#DDE2E7") +
           shape(disc(60, 50, 22) + "M18 121C19 92 38 80 60 80C82 80 101 92 102 121z", "#FFFFFF");
}
}

STANDIN_PATH(avatars, "/avatars/") {
    // What follows the first dot is ignored, so "lin.png" and "lin" name the same portrait.
    const QString name = call.rest.section('.', 0, 0);
    const QString drawing =
        "<svg xmlns='http://www.w3.org/2000/svg' width='240' height='240' viewBox='0 0 120 120'>" +
        (portraits.contains(name) ? drawn(portraits[name]) : silhouette()) + "</svg>";
    return answerWithDrawing(drawing.toUtf8());
}
}

#include "engine/svg/CSVGPathLabel.h"

#include "engine/canvas/IZQOutputPath.h"
#include "engine/svg/SVGNumbers.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

using Segment = CSVGPathLabel::Segment;

Point reflected(Point point, Point centre) { return {2 * centre.x - point.x, 2 * centre.y - point.y}; }

// How many numbers a command takes; what follows them begins the same command again.
size_t countOfNumbers(char command) {
    switch (command) {
    case 'H':
    case 'V':
        return 1;
    case 'M':
    case 'L':
    case 'T':
        return 2;
    case 'S':
    case 'Q':
        return 4;
    case 'C':
        return 6;
    case 'A':
        return 7;
    default:
        return 0;
    }
}

// The flags of an arc may be written without anything between them.
bool takeFlag(std::string_view& text, float& flag) {
    const size_t start = text.find_first_not_of(" ,\t\r\n");
    if (start == text.npos || (text[start] != '0' && text[start] != '1')) return false;
    flag = static_cast<float>(text[start] - '0');
    text.remove_prefix(start + 1);
    return true;
}

class PathParser {
public:
    explicit PathParser(std::vector<Segment>& segments) : segments(segments) {}

    void parse(std::string_view data) {
        while (!data.empty()) {
            char letter = data.front();
            data.remove_prefix(1);
            if (isAsciiLetter(letter)) runCommand(letter, data);
        }
    }

private:
    void runCommand(char letter, std::string_view& data) {
        const bool isRelative = letter >= 'a';
        char command = isRelative ? static_cast<char>(letter - 'a' + 'A') : letter;
        const size_t wanted = countOfNumbers(command);
        for (bool isFirst = true;; isFirst = false) {
            std::array<float, 7> n{};
            size_t count = 0;
            while (count < wanted && takeNumber(command, count, data, n[count]))
                ++count;
            // A first one is drawn with what it has.
            if (!isFirst && (count == 0 || count < wanted)) return;
            const Point origin = isRelative ? current : Point{};
            add(command, n, origin, [&](int i) { return Point{n[i] + origin.x, n[i + 1] + origin.y}; });
            previous = command;
            if (wanted == 0) return;
            if (command == 'M') command = 'L';
        }
    }

    static bool takeNumber(char command, size_t place, std::string_view& data, float& number) {
        const bool isFlag = command == 'A' && (place == 3 || place == 4);
        return isFlag ? takeFlag(data, number) : takeSVGNumber(data, number);
    }

    template <class PointAt>
    void add(char command, const std::array<float, 7>& n, Point origin, PointAt point) {
        switch (command) {
        case 'M':
            start = point(0);
            return append(Segment::Move, start);
        case 'L':
            return append(Segment::Line, point(0));
        case 'H':
            return append(Segment::Line, {n[0] + origin.x, current.y});
        case 'V':
            return append(Segment::Line, {current.x, n[0] + origin.y});
        case 'C':
            return append(Segment::Cubic, point(0), point(2), point(4));
        case 'S':
            return append(Segment::Cubic, smoothControl('C', 'S'), point(0), point(2));
        case 'Q':
            return append(Segment::Quadratic, point(0), point(0), point(2));
        case 'T': {
            Point control = smoothControl('Q', 'T');
            return append(Segment::Quadratic, control, control, point(0));
        }
        case 'A':
            return addArc(n[0], n[1], n[2], n[3] != 0, n[4] != 0, point(5));
        case 'Z':
            if (!segments.empty()) segments.push_back({Segment::Close, current, current, current});
            current = start;
        }
    }

    // An arc of a turned ellipse through both points, as curves of a quarter at most.
    void addArc(float rx, float ry, float degrees, bool isLarge, bool isClockwise, Point end) {
        const float turn = degrees * std::numbers::pi_v<float> / 180;
        const float cosine = std::cos(turn), sine = std::sin(turn);
        const Point half{(current.x - end.x) / 2, (current.y - end.y) / 2};
        const Point from{cosine * half.x + sine * half.y, cosine * half.y - sine * half.x};
        rx = std::abs(rx), ry = std::abs(ry);
        if (rx == 0 || ry == 0 || (half.x == 0 && half.y == 0)) return append(Segment::Line, end);

        const float reach = from.x * from.x / (rx * rx) + from.y * from.y / (ry * ry);
        const float grow = std::sqrt(std::max(reach, 1.0f)); // too small an ellipse grows until it meets both
        rx *= grow, ry *= grow;
        const float offset = std::sqrt(std::max(grow * grow / std::max(reach, 1e-12f) - 1, 0.0f)) *
                             (isLarge == isClockwise ? -1.0f : 1.0f);
        const Point centre{offset * rx * from.y / ry, -offset * ry * from.x / rx};
        const float first = std::atan2((from.y - centre.y) / ry, (from.x - centre.x) / rx);
        float sweep = std::atan2((-from.y - centre.y) / ry, (-from.x - centre.x) / rx) - first;
        constexpr float round = 2 * std::numbers::pi_v<float>;
        if (isClockwise && sweep < 0) sweep += round;
        if (!isClockwise && sweep > 0) sweep -= round;

        const Point middle{(current.x + end.x) / 2, (current.y + end.y) / 2};
        const auto at = [&](float x, float y) { // on the ellipse's own axes, in its radii
            const Point own{centre.x + x * rx, centre.y + y * ry};
            return Point{middle.x + cosine * own.x - sine * own.y, middle.y + sine * own.x + cosine * own.y};
        };
        const int pieces =
            std::clamp(static_cast<int>(std::ceil(std::abs(sweep) / (round / 4) - 0.001f)), 1, 4);
        const float step = sweep / static_cast<float>(pieces);
        const float pull = 4.0f / 3 * std::tan(step / 4);
        for (int piece = 0; piece < pieces; ++piece) {
            const float a = first + step * static_cast<float>(piece), b = a + step;
            append(Segment::Cubic, at(std::cos(a) - pull * std::sin(a), std::sin(a) + pull * std::cos(a)),
                   at(std::cos(b) + pull * std::sin(b), std::sin(b) - pull * std::cos(b)),
                   piece + 1 == pieces ? end : at(std::cos(b), std::sin(b)));
        }
    }

    void append(Segment::Kind kind, Point end) { append(kind, end, end, end); }

    void append(Segment::Kind kind, Point control1, Point control2, Point end) {
        segments.push_back({kind, control1, control2, end});
        lastControl = control2;
        current = end;
    }

    // Goes on in the direction in which a curve of the same kind has ended.
    Point smoothControl(char curve, char smoothCurve) const {
        bool goesOn = previous == curve || previous == smoothCurve;
        return goesOn ? reflected(lastControl, current) : current;
    }

    std::vector<Segment>& segments;
    Point current;
    Point start; // of the figure
    Point lastControl;
    char previous = 0;
};

}

void widen(Rect& box, Point point) {
    box = {std::min(box.left, point.x), std::min(box.top, point.y), std::max(box.right, point.x),
           std::max(box.bottom, point.y)};
}

CSVGPathLabel::CSVGPathLabel(int startIndex, SharedAttributes attributes)
    : CSVGShapeLabel(TagKind::SvgPath, startIndex, std::move(attributes)) {
    PathParser(segments).parse(textOf("d"));
    computeBounds();
}

void CSVGPathLabel::computeBounds() {
    for (const Segment& segment : segments) {
        bool isPoint = bounds.width() == 0 && bounds.height() == 0;
        if (segment.kind == Segment::Move && isPoint)
            bounds = {segment.end.x, segment.end.y, segment.end.x, segment.end.y};
        if (segment.kind == Segment::Close) continue;
        for (Point point : {segment.control1, segment.control2, segment.end})
            widen(bounds, point);
    }
}

bool CSVGPathLabel::addToPath(IZQOutputPath& path) const {
    for (const Segment& segment : segments) {
        switch (segment.kind) {
        case Segment::Move:
            path.moveTo(segment.end.x, segment.end.y);
            break;
        case Segment::Line:
            path.lineTo(segment.end.x, segment.end.y);
            break;
        case Segment::Cubic:
            path.cubicTo(segment.control1, segment.control2, segment.end);
            break;
        case Segment::Quadratic:
            path.quadTo(segment.control1, segment.end);
            break;
        case Segment::Close:
            path.closeFigure();
        }
    }
    return !segments.empty();
}

}

#pragma once

// How a book on the shelf is held: what of it, by which right, and until when. ZQEBook::holding() reads it
// from the row, and nobody else has to know what its `type` means. A book that a reading plan has brought
// counts as the user's own; PlanRight tells it apart.
struct Holding {
    enum Right { Sample, Chapters, Loan, Membership, Own };

    Right right = Own;
    bool isSerial = false;        // each chapter is a file of its own, and comes when it is read
    bool isHere = false;          // what is held has come
    bool needsMembership = false; // also for a serial, whose chapters it gives
    double until = 0;             // of a loan or a membership, in seconds since 1970

    bool isWhole() const { return right > Chapters; }
    bool isWholeFile() const { return isWhole() && !isSerial; }
    bool isLent() const { return right == Loan || right == Membership; }
};

/*
 * Leads the tour through the audio and video players and draws each at chosen moments.
 */
#include "tests/app/support/Tour.h"

#include "platform/core/network/Reachability.h"
#include "standin/StandIn.h"
#include "tests/app/Media/MediaBook.h"

TOUR_STOP_F(MediaBook, ZQAudioPlayerViewController) {
    read();
    tapMedium("first/audio/tone.mp3");
    pass(3);
    draw();
    tap(outside);
    draw("button");
}

TOUR_STOP_F(MediaBook, ZQVideoPlayerViewController) {
    read(seller.address("/web.mp4"));
    serve(bytesOf("film.mp4"));
    // Pretended before the tap, so that the question about mobile data comes up; 使用 accepts it and
    // the film starts.
    Reachability::shared().pretend(Reachability::Mobile4G);
    tapMedium("web.mp4");
    draw("question");
    tap("使用");
    pass(5);
    draw();
    tap("全屏");
    draw("full-screen");
}

/*
 * Paints the head and shoulders of a job's character as a round picture under the given name,
 * unless a file or texture has that name already.
 */
#include "native/art/portrait.h"

#include "engine/files.h"
#include "engine/textures.h"
#include "native/art/person.h"
#include "native/const.h"
#include "native/jobs.h"

void paintPortrait(std::string_view picture, int job) {
    constexpr int kPixels = 96;
    constexpr float kSide = 54, kFace = 72;        // in the figure's points; the face's height over its feet
    // The job indexes this table, so it must be 0 to 2.
    constexpr uint32_t kSkies[] = {0xe89858, 0x78b8e8, 0x88d0b0};
    if (Files::exists(picture) || Textures::exists(picture)) return;
    Textures::paint(picture, kPixels, kPixels, [job, sky = Color::hex(kSkies[job])](Painter& painter) {
        const shape::Circle frame{{kSide / 2, kSide / 2}, kSide / 2 - 0.5f};
        painter.fill(frame, {art::darker(sky, 0.65f), sky});
        // The feet go to y = 27 + 72 = 99, below the 54-point picture, so that what is 72 points
        // above them lands in the centre.
        art::paintPerson(art::Brush(painter, {kSide / 2, kSide / 2 + kFace}), {.job = job, .male = !isWomansJob(job), .robe = job},
                         Const::DIR_DOWN, {});
        painter.within({0, 0, kSide, kSide});
        // A square of side 53 with corners of radius 26.5 is a circle, the same as the frame.
        painter.cut({{0.5f, 0.5f, kSide - 1, kSide - 1}, frame.radius});
        painter.stroke(frame, 3, Color{10, 12, 18, 230});
        painter.stroke(shape::Circle{frame.centre, frame.radius - 0.6f}, 1.8f, {Color::hex(0xffe6ad), Color::hex(0x8d6a34)});
    }, kPixels / kSide);
}

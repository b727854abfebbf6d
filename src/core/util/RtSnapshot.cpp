/*
 * Lends a camera a texture for one frame and gives the screen back afterwards. The constructor
 * hides the picture and ties it to the texture, CaptureFrame redirects the camera, and
 * ReleaseCamera ends that, either after the wait or early through Dispose.
 */
#include "core/util/RtSnapshot.h"

#include <algorithm>

#include "core/Juggler.h"
#include "engine/canvas/Rectangle.h"

namespace core {

static int PixelsFor(float units, float scale) { return std::max(1, static_cast<int>(units * scale)); }

RtSnapshot::RtSnapshot(engine::Camera& targetCam, engine::TexturePicture& rawImage, float scale)
    : _targetCam(&targetCam), _rawImage(&rawImage) {
    const engine::Vec2 size = rawImage.rectangle.Size();
    _renderTexture = std::make_shared<engine::Texture>(PixelsFor(size.x, scale), PixelsFor(size.y, scale));
    rawImage.SetEnabled(false);
    rawImage.SetTexture(_renderTexture);
}

void RtSnapshot::CaptureFrame(Action callback) {
    if (!_targetCam) return;
    _isCapturing = true;
    _targetCam->SetTarget(_renderTexture);
    Juggler::InvokeAfterWaitFrame(
        this,
        [this, callback = std::move(callback)] {
            // Comes before the callback, so that a new capture started there isn't ended at once.
            ReleaseCamera();
            if (callback) callback();
        },
        0);
}

void RtSnapshot::ReleaseCamera() {
    // Only a running capture is undone; otherwise a target that somebody else set stays.
    if (std::exchange(_isCapturing, false) && _targetCam) _targetCam->SetTarget(nullptr);
}

void RtSnapshot::Dispose() {
    ReleaseCamera();
    if (_rawImage) {
        _rawImage->SetEnabled(false);
        _rawImage->SetTexture(nullptr);
    }
    _rawImage = nullptr;
    _targetCam = nullptr;
    _renderTexture = nullptr;
}

}  // namespace core

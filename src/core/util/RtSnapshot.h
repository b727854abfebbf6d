#pragma once
#include "core/Action.h"
#include "engine/canvas/Picture.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Ref.h"

namespace core {

// What a camera sees in one frame, kept as a picture on the canvas: for what shall stand still behind something else.
class RtSnapshot {
public:
    // `scale`: how many pixels each unit of the picture gets. The picture is hidden until somebody switches it on.
    RtSnapshot(engine::Camera& targetCam, engine::TexturePicture& rawImage, float scale);
    ~RtSnapshot() { Dispose(); }
    RtSnapshot(const RtSnapshot&) = delete;

    // Has the next frame drawn into the picture in place of the screen.
    void CaptureFrame(Action callback);
    void Dispose();

    engine::Camera* TargetCam() const { return _targetCam.Get(); }
    engine::TexturePicture* RawImage() const { return _rawImage.Get(); }

    Life life;

private:
    void ReleaseCamera();

    engine::Ref<engine::Camera> _targetCam;
    engine::Ref<engine::TexturePicture> _rawImage;
    std::shared_ptr<engine::Texture> _renderTexture;
    bool _isCapturing = false;
};

}  // namespace core

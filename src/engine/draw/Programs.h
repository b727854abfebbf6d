#pragma once

namespace engine {

// What the graphics card does for each pixel of a quad.
enum Program { PictureProgram, GreyProgram, LightProgram, LetterProgram, MaskProgram, ProgramCount };

unsigned MakeProgram(Program program);  // throws if the driver refuses it

}  // namespace engine

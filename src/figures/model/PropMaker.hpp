#pragma once

#include <memory>
#include <string>

class SpaceMesh;

/// Things that films need, in "props/". They look forwards. "mill" and its "sails", which turn about the z axis; a
/// "bun" on feet, also with a scarf ("bun-scarf"); a "door" without a house; a "pot" and a "chair"; a "snowman"; a
/// "storm" and its "storm-eye"; "slabs" of stone that a blow breaks out of the ground around it. Nothing for another
/// name.
std::shared_ptr<const SpaceMesh> MakeProp(const std::string& name);

#pragma once

class Application;
class Content;

/// What shows a character in space, for each sheet in "characters": templates of its parts, their lists and order, and
/// its data for battles. A file that is there already stays.
void AddCharacterModels(Content& content);
/// The commands "faces/<name>", by which actions show the faces of told scenes. The one above adds them, too.
void AddFaceScripts(Content& content);
/// From now on renderers find the meshes of characters and stages by their names, and animators the motions, also those
/// of cameras.
void UseCharacterModels(Application& application);

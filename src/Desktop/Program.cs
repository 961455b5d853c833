Console.WriteLine("Clubroom");
